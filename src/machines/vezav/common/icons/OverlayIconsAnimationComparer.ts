import type { IconPosition } from '../../../framework/reels/icons/iconRecords';
import { CompositeIconComparer } from '../../../framework/wins/icons/drawOrderComparers';

const by = (rankOf: (icon: IconPosition) => number) => ({
  compare: (a: IconPosition, b: IconPosition) => rankOf(a) - rankOf(b),
});

/** Orders icons that lie over the reels: the listed ones on top, and else the lower above the upper. */
export class OverlayIconsAnimationComparer extends CompositeIconComparer {
  constructor(upperIcons: readonly number[] = []) {
    super([
      by(({ id }) => Number(upperIcons.includes(id))),
      by(({ position }) => position.y),
      by(({ position }) => position.x),
    ]);
  }
}

/** Draws the icons that stick over those that spin. */
export class Slot242StickedIconComparer extends OverlayIconsAnimationComparer {}
