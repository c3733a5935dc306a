import { assetPack } from '#framework/api/assets/AssetsApi.standin';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { FeatureType } from '#framework/enums/FeatureType';
import { answers, playerState } from '#standin/answers';
import { playable } from '#standin/features';
import { IdomooApi } from './IdomooApi';

const campaignViews = playerState('campaignViews', (): Record<string, number> => ({}));
const name = 'Personal video';

export default [
  answers(IdomooApi, {
    getCampaignsAsync: (_fields, player) => ({
      userCampaigns: player.plays(name)
        ? [
            {
              campaignId: 'year',
              campaignName: 'Your year of big wins',
              video: '/assets/Idomoo/year.mp4',
              viewedMap: new Map(Object.entries(player.state(campaignViews))),
            },
          ]
        : [],
    }),
    setViewedAsync: ({ view }, player) => {
      const views = player.state(campaignViews);
      views[view] = (views[view] ?? 0) + 1;
    },
  }),
  assetPack(DynamicAssetKey.IdomooLandingPage, { config: ['Object', { invitation: 'Made just for you' }] }),
  playable({
    name,
    where: 'The first item of the VIP center, behind the crown in the bottom panel',
    way: ['VipCenterTabButton.tabBtn', { see: 'VipCenterIdomooItem' }, 'VipCenterIdomooItem.replayBtn'],
    switches: [FeatureType.VipCenter],
    isOff: true,
  }),
];
