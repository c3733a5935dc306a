import { tabButtonScene } from '../common/bottomPanel/TabButton.scene';

export const highLimitRoomTabButton = tabButtonScene(
  'UserCenterTabButtons/HighLimitRoom/icon.object',
  'gem stone',
  'High limit',
);
