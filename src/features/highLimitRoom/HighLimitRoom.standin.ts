import { FeatureType } from '#framework/enums/FeatureType';
import { playable } from '#standin/features';

export default playable({
  name: 'High-limit button',
  where: 'The gem in the bottom panel',
  way: [{ see: 'HighLimitRoomTabButton' }, 'HighLimitRoomTabButton.tabBtn'],
  switches: [FeatureType.HighLimitRoomEnabled],
  isOff: true,
});
