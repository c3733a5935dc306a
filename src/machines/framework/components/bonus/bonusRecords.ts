import { ValueRecord } from '#core/records/ValueRecord';
import { type IPoint, Vector2D } from '#engine/graphics/math/Vector2D';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { ReSpinsRecoveryData } from '../../core/messages/slotMessages';
import type { IconIndex } from '../../reels/data/cells';

export class FlyTargetRecord extends ValueRecord {
  constructor(
    public progress = 0,
    public coinsSlot?: AbstractNode,
    public flyObjectTarget?: AbstractNode,
  ) {
    super();
  }
}
export class FlyObjectStart {
  startPosition: Vector2D;

  constructor(
    { x, y }: IPoint,
    public sceneObject: AbstractNode,
  ) {
    this.startPosition = new Vector2D(x, y);
  }
}
export class PrizeSlot {
  constructor(
    public index = 0,
    public sceneIndex = 0,
    public prize = 0,
  ) {}
}
export class DoubloonPrizePool {
  constructor(
    public prizePool = 0,
    public doubloonCount = 0,
  ) {}
}
export class ItemWinResult {
  constructor(
    public index = 0,
    public coordinate = 0,
    public isWin = false,
    public winAmount = 0,
  ) {}
}
export class BundleRoot {
  boundleSize: { width: number; height: number };

  constructor(
    public boundleRoot: AbstractNode,
    { width, height }: { readonly width: number; readonly height: number },
  ) {
    this.boundleSize = { width, height };
  }

  dispose() {
    this.boundleRoot.dispose();
  }
}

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
