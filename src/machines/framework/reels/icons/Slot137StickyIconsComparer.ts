import { CompositeIconComparer, UpperIconsDrawOrderComparer } from '../../wins/icons/drawOrderComparers';
import type { IconPosition } from './iconRecords';

/** Draws the listed icons above the others, and the sticky ones above those. */
export class Slot137StickyIconsComparer extends CompositeIconComparer {
  constructor(icons: readonly number[], stickyIndexes: readonly number[] = []) {
    const rankOf = ({ id }: IconPosition) => Number(stickyIndexes.includes(id));
    super([{ compare: (a, b) => rankOf(a) - rankOf(b) }, new UpperIconsDrawOrderComparer(icons)]);
  }
}
