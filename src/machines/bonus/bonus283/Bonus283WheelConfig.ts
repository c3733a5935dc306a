import { inject } from '#core/di/inject';
import { NamedJackpot } from '../../framework/components/jackpots/NamedJackpot';
import { WheelSpinConfig } from '../../framework/components/wheels/wheelPhases';
import type { IWheelSectorsConfig, WheelSectorConfig } from '../../framework/components/wheels/wheelRecords';

export enum WheelItemType {
  Coins,
  Jackpot,
  Respin,
  AdditionalSpin,
}
export enum UpgradeWheelJackpotType {
  ToMiniJackpotWheel,
  ToMinorJackpotWheel,
  ToMajorJackpotWheel,
  ToGrandJackpotWheel,
  ToMegaJackpotWheel,
}

export class Bonus283WheelPrize {
  state = 'prize_0';
  wheeItemType = WheelItemType.Coins;
  positionOnWheel = 0;

  constructor(readonly prizeId: number) {}
}
export class Bonus283CoinsPrize extends Bonus283WheelPrize {
  constructor(
    prizeId: number,
    readonly multiplier: number,
  ) {
    super(prizeId);
  }
}
export class Bonus283JackpotPrize extends Bonus283WheelPrize {
  override state = 'prize_1';
  override wheeItemType = WheelItemType.Jackpot;

  constructor(
    prizeId: number,
    readonly jackpotType: NamedJackpot,
  ) {
    super(prizeId);
  }
}
export class Bonus283RespinPrize extends Bonus283WheelPrize {
  override state = 'prize_2';
  override wheeItemType = WheelItemType.Respin;
}
export class Bonus283UpgradeWheelPrize extends Bonus283WheelPrize {
  override state = 'prize_3';
  override wheeItemType = WheelItemType.AdditionalSpin;

  constructor(
    prizeId: number,
    readonly upgradeType = UpgradeWheelJackpotType.ToMiniJackpotWheel,
  ) {
    super(prizeId);
  }
}
export class Bonus283PrizeFactory {
  create(definition: Bonus283WheelPrize, positionOnWheel: number): Bonus283WheelPrize {
    return Object.assign(Object.create(Object.getPrototypeOf(definition)), definition, { positionOnWheel });
  }
}

export class Bonus283Wheel {
  constructor(
    readonly wheelStateId: number,
    readonly pointersCount: number,
    readonly prizes: readonly Bonus283WheelPrize[],
  ) {}

  get jackpotPrizeList() {
    return this.prizes.filter((prize) => prize instanceof Bonus283JackpotPrize);
  }
}

const { Mini, Minor, Major, Grand, Mega } = NamedJackpot;
const definitions = [
  ...[1, 2, 3, 5, 10].map((multiplier) => new Bonus283CoinsPrize(multiplier, multiplier)),
  ...[Mini, Minor, Major, Grand, Mega].map((jackpot, place) => new Bonus283JackpotPrize(20 + place, jackpot)),
  new Bonus283RespinPrize(30),
  ...[1, 2, 3, 4].map((type) => new Bonus283UpgradeWheelPrize(30 + type, type)),
];
/** By level, the count of pointers and the prize ids of the sectors. */
const levels: [number, number[]][] = [
  [1, [1, 31, 2, 20, 31, 1, 3, 31, 30, 2, 31, 5]],
  [2, [2, 32, 1, 21, 3, 1, 2, 32, 30, 1, 5, 2]],
  [2, [3, 33, 1, 22, 2, 1, 5, 2, 30, 1, 3, 2]],
  [3, [3, 34, 2, 23, 1, 2, 5, 1, 3, 2, 10, 1]],
  [3, [5, 2, 3, 24, 2, 5, 10, 3, 2, 3, 5, 2]],
];

export class Bonus283WheelConfig extends WheelSpinConfig implements IWheelSectorsConfig {
  override accelerateDuration = 300;
  override rotationDuration = 500;
  override decelerateDuration = 7000;
  override rotationsPerSecond = 0.41;
  override stopDistance = 0.5;
  idleRotationsPerSecond = 0.4;
  preIdleAccelerateDuration = 0;
  decelerationFactor = 1500;
  wheelStopToWinDelay = 3000;
  winAnimationDuration = 1000;
  readonly sectorConfig: readonly WheelSectorConfig[] = [];
  readonly prizeFactory = new Bonus283PrizeFactory();
  readonly slot283WheelsList = levels.map(([pointersCount, ids], level) => {
    const prizes = ids.map((id, position) =>
      this.prizeFactory.create(
        definitions.find(({ prizeId }) => prizeId === id)!,
        position,
      ),
    );
    return new Bonus283Wheel(level, pointersCount, prizes);
  });
}

export class Bonus283WheelDataProvider {
  private readonly config = inject(Bonus283WheelConfig);

  getActiveWheelConfig(level: number) {
    const wheel = this.config.slot283WheelsList[level];
    if (!wheel) throw new RangeError(`The bonus has no wheel of level ${level}`);
    return wheel;
  }

  isCoinSector({ prizes }: Bonus283Wheel, position: number) {
    return prizes[position]?.wheeItemType === WheelItemType.Coins;
  }

  isJackpotSector({ prizes }: Bonus283Wheel, position: number) {
    return prizes[position]?.wheeItemType === WheelItemType.Jackpot;
  }
}
