import { enumTools } from '#core/records/enumTools';
import { enumOf, list, nullable, record, string } from '#core/records/fields';

export enum TtbSequenceItemType {
  NO_SEQUENCE = 0,
  SAME_GROUP = 1,
  DIFFERENT_GROUPS = 2,
}
export const TtbSequenceItemTypeTools = enumTools('TtbSequenceItemType', TtbSequenceItemType);

export enum TtbHistoryItemType {
  NONE = 0,
  BLANK = 1,
  NOT_BLANK = 2,
}
export const TtbHistoryItemTypeTools = enumTools('TtbHistoryItemType', TtbHistoryItemType);

export enum TtbBenefitType {
  EVENT = 0,
  FRIENDS = 1,
  GALLERY_COMPLETION = 2,
  SEQUENCE = 3,
  STATUS = 4,
  TOTAL = 5,
}
export const TtbBenefitTypeTools = enumTools('TtbBenefitType', TtbBenefitType);

export enum TtbEventGroup {
  EarlyDays = 1,
  VivaLasVegas = 2,
  RisingStars = 3,
  BrightLightsCity = 4,
  VirtualHighlights = 5,
  Wild = 6,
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
