import { assetPack } from '#framework/api/assets/AssetsApi.standin';
import { FeatureType } from '#framework/enums/FeatureType';
import { playable } from '#standin/features';

export default [
  assetPack(104822, { HLRTooltip: ['Object', { isEligible: true }] }),
  playable({
    name: 'High-limit button',
    where: 'The gem in the bottom panel',
    way: [{ see: 'HighLimitRoomTabButton' }, 'HighLimitRoomTabButton.tabBtn'],
    switches: [FeatureType.HighLimitRoomEnabled],
    isOff: true,
  }),
];
