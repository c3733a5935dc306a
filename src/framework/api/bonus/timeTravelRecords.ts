import { enumTools } from '#core/records/enumTools';
import { enumOf, list, nullable, record, string } from '#core/records/fields';

export enum TtbSequenceItemType {
  NO_SEQUENCE,
  SAME_GROUP,
  DIFFERENT_GROUPS,
}
export const TtbSequenceItemTypeTools = enumTools('TtbSequenceItemType', TtbSequenceItemType);

export enum TtbHistoryItemType {
  NONE,
  BLANK,
  NOT_BLANK,
}
export const TtbHistoryItemTypeTools = enumTools('TtbHistoryItemType', TtbHistoryItemType);

export enum TtbBenefitType {
  EVENT,
  FRIENDS,
  GALLERY_COMPLETION,
  SEQUENCE,
  STATUS,
  TOTAL,
}
export const TtbBenefitTypeTools = enumTools('TtbBenefitType', TtbBenefitType);

export enum TtbEventGroup {
  EarlyDays = 1,
  VivaLasVegas,
  RisingStars,
  BrightLightsCity,
  VirtualHighlights,
  Wild,
}
export const TtbEventGroupTools = enumTools('TtbEventGroup', TtbEventGroup);

export class TtbGroup {
  name = nullable(TtbEventGroupTools);
}

export class TtbEvent {
  id = 0;
  /** Unix time. */
  date = 0;
  imageUrl = string();
}

export class TtbHistoryItem {
  itemType = enumOf(TtbHistoryItemTypeTools, TtbHistoryItemType.NONE);
  wild = false;
  group = record(TtbGroup);
  eventId = 0;
  imageUrl = string();
}

export class TtbHistoryResult {
  sequenceType = enumOf(TtbSequenceItemTypeTools, TtbSequenceItemType.NO_SEQUENCE);
  /** Today's item comes first. */
  historyItems = list(TtbHistoryItem);
}

export class TtbBenefit {
  type = enumOf(TtbBenefitTypeTools, TtbBenefitType.EVENT);
  value = 0;
  boostValue = 0;
  galleryCompleted = false;
  groupCompleted = record(TtbGroup);
}

export class TtbCollectResult {
  timeTravelEvent = record(TtbEvent);
  /** That of the type `TOTAL` is what the player gets. */
  benefits = list(TtbBenefit);
  history = record(TtbHistoryResult);
}
