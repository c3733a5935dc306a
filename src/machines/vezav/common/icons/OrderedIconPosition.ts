import { int } from '#core/records/fields';
import { ValueRecord } from '#core/records/ValueRecord';

/** An icon on the reels, with its place in the order in which the icons change. */
export class OrderedIconPosition extends ValueRecord {
  iconId = int();
  reelId = int();
  rowId = int();
  ordinalNumber = int();
}
