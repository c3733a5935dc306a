import type { BlockingActionOrderingType } from '../../enums/BlockingActionOrderingType';
import { BlockingActionSource } from '../../enums/BlockingActionSource';
import type { BlockingActionCommand } from './BlockingActionCommand';

const HIGHEST_PRIORITY = 0;

/** What the player or the stage asks for comes first, then the listed ordering types, then all others. */
export class BlockingActionPriorityComparer {
  constructor(private readonly orderingList: readonly BlockingActionOrderingType[]) {}

  compare(one: BlockingActionCommand, other: BlockingActionCommand): number {
    return this.priorityOf(one) - this.priorityOf(other);
  }

  private priorityOf({ commandParams: { source, assetsOrderingType } }: BlockingActionCommand): number {
    if (source === BlockingActionSource.ClearActions || source === BlockingActionSource.UserClick) {
      return HIGHEST_PRIORITY;
    }
    const index = this.orderingList.indexOf(assetsOrderingType);
    return (index < 0 ? this.orderingList.length : index) + 1;
  }
}
