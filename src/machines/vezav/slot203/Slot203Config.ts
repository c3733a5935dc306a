import { int, list, record, string } from '#core/records/fields';

export const giftSize = 3;
/** The reels that have a gift over them, and the icons that fill it. */
export const giftReels = [1, 2, 3, 4];
export const giftIconOf = (reel: number) => 15 + reel;
export const goblinsProgressId = 5;
/** While the goblins still want presents, the answers tell this stage. */
export const lockedBonusStage = 1;

export class Slot203FreeSpinsSection {
  /** One group for each gift. */
  giftsProgressiveWildIconsIds = list(list.of(int), []);
  giftsProgressiveWildIconsReplaceIds = list(Number, []);
  substituteRemoveDelay = int(100);
  collectCompletedTemplate = string() ?? '{0}/{1}';
}
/** The content of "custom_config.json". */
export class GiftsWildsSlotConfig {
  freeSpins = record(Slot203FreeSpinsSection, new Slot203FreeSpinsSection());
}
