import { answers, playerState } from '#standin/answers';
import { IdomooApi } from './IdomooApi';

const campaignViews = playerState('campaignViews', (): Record<string, number> => ({}));

export default answers(IdomooApi, {
  getCampaignsAsync: (_fields, player) => ({
    userCampaigns: [
      {
        campaignId: 'year',
        campaignName: 'Your year',
        video: '/assets/Idomoo/year.mp4',
        viewedMap: new Map(Object.entries(player.state(campaignViews))),
      },
    ],
  }),
  setViewedAsync: ({ view }, player) => {
    const views = player.state(campaignViews);
    views[view] = (views[view] ?? 0) + 1;
  },
});
