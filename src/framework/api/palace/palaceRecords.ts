import { enumTools } from '#core/records/enumTools';
import { enumOf, json, list, record, string } from '#core/records/fields';
import { SkuReward } from '../rewards/SkuReward';

export class PalaceItemPositionDto {
  x = 0;
  y = 0;
}

export class PalaceRoomItemDto {
  itemId = 0;
  roomItemIconUrl = string();
  /** For the payment page. */
  ppItemIconUrl = string();
  position = record(PalaceItemPositionDto);
}

export class PalaceLevelDto {
  id = 0;
  chapters = list(json.any);
  endTime = 0;
}

export class PalaceRoomSheetDto {
  width = 0;
  height = 0;
  backgroundImgUrl = string();
}

/** When a chat is shown. */
export enum PalaceRoomChatTriggerType {
  Start,
  Progress,
  Finish,
}
export const PalaceRoomChatTriggerTypeTools = enumTools('PalaceRoomChatTriggerType', PalaceRoomChatTriggerType);

export class PalaceRoomChatDto {
  type = enumOf(PalaceRoomChatTriggerTypeTools, PalaceRoomChatTriggerType.Start);
  groupId = 0;
  texts = list(json.any);
}

export class PalaceBoxDto {
  id = 0;
  type = 0;
  minValue = 0;
  empty = false;
}

export class PalaceBoxContentDto {
  id = 0;
  rewardInfoList = list(SkuReward);
  empty = false;
}
