import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { ReSpinsRecoveryData } from '../../core/messages/slotMessages';
import type { IconIndex } from '../../reels/data/cells';

/** Two are equal when their icons are. */
export class PricedIconItem {
  constructor(
    public icon: IconIndex,
    public price: number,
    public iconScene: AbstractNode,
  ) {}

  equalsUntyped(other: unknown) {
    return other instanceof PricedIconItem && this.icon.equalsUntyped(other.icon);
  }
}

export class ReSpinsRecord extends ReSpinsRecoveryData {
  winAmount = 0;
  fromMinigame = false;
  isMaxSize = false;

  get isRecovery() {
    return this.maxReSpinAmount > this.reSpinsAmount;
  }
}
