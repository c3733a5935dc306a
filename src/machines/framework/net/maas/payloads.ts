import { FormatException } from '#core/errors';
import { int, nullable, record, string } from '#core/records/fields';

// The records in which the answers of the machine service carry the data of features.

export class PayloadPoint {
  constructor(
    public x = int(),
    public y = int(),
  ) {}
}

export class AccumulatedValuesPayload {
  accumulatedCoinValue = 0;
  accumulatedMultiplierValue = 0;
}

export class ReSpinAccumulationPayload extends AccumulatedValuesPayload {
  doubledRespin = false;
}

export class ReSpinCounterPayload {
  reSpinCounterId = int();
  reSpinCount = int();
  reset = false;

  get isActive() {
    return this.reSpinCount > 0;
  }

  getCounterName(counterStateName: string) {
    return `${counterStateName}_${this.reSpinCounterId}`;
  }
}

export class ReSpinAmountPayload {
  currentReSpinAmount = int();
  totalReSpinAmount = int();
}

export class ScatterUpgradePayload {
  iconId = int();
  position = record(PayloadPoint);
  totalUpgradeValue = 0;
  currentUpgradeValue = 0;

  /** True when this spin has brought the upgrade. */
  get isUpgraded() {
    return this.currentUpgradeValue > 0;
  }
}

export class GameFieldJackpotPayload {
  jackpotId = nullable(int);
  jackpotWin = 0;
  awarded = false;
  gameFieldId = int();
}

export class JackpotMultiplierPayload {
  jackpotId = int();
  type = string();
  multiplier = 0;
}

export class PositionedMultiplierPayload {
  positionTag = string();
  position = record(PayloadPoint, new PayloadPoint());
  multiplier = 0;
}

export class PositionsModel {
  constructor(readonly positions: PayloadPoint[] = []) {}
}

export class PositionNamesConverter {
  /** A name is like "P_2_1". */
  convert(names: readonly string[]): PositionsModel {
    return new PositionsModel(names.map((name) => this.pointOf(name)));
  }

  private pointOf(name: string) {
    const [, x, y] = /^[^_]*_(-?\d+)_(-?\d+)(?:_|$)/.exec(name) ?? [];
    if (x === undefined) throw new FormatException(`"${name}" names no position`);
    return new PayloadPoint(Number(x), Number(y));
  }
}
export { PositionNamesConverter as IPositionsConverter };
