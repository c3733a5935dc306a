import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { Rectangle } from '#engine/graphics/math/Rectangle';
import { lockItLinkRect } from './LockItLink.scene';

/** Cells that have joined into one prize. */
export class LockItLinkStackItem {
  positions: number[] = [];
  reward = 0;
}

export class BoundedLockItLinkStackItem extends LockItLinkStackItem {
  /** The cells that it covers. Its creator sets them. */
  bounds = new Rectangle();

  static create<T extends BoundedLockItLinkStackItem>(type: new () => T, source?: LockItLinkStackItem): T {
    return Object.assign(new type(), source && { positions: source.positions, reward: source.reward });
  }
}

/** Items that cover the same cells are the same. */
export class BoundedStackItemComparer {
  equals(one: BoundedLockItLinkStackItem | undefined, other: BoundedLockItLinkStackItem | undefined) {
    return !!one && !!other && one.bounds.equals(other.bounds);
  }

  getHashCode({ bounds: { x, y, width, height } }: BoundedLockItLinkStackItem) {
    return [x, y, width, height].reduce((hash, value) => (hash * 31 + value) | 0);
  }
}

/** It is created with its two sizes in cells. */
export class LockItLinkRectControl extends ui(SceneUiControlBase, lockItLinkRect) {}
