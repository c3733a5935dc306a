import { InvalidOperationException } from '#core/errors';
import { enumTools } from '#core/records/enumTools';
import { enumOf, int } from '#core/records/fields';
import { WheelSpinConfig } from '../../framework/components/wheels/wheelPhases';
import { ExtraWinType } from '../../framework/core/answers/ExtraWinType';

export enum Bonus310PrizeType {
  Coins = 0,
  Jackpot = 1,
  FreeSpins = 2,
}
export const Bonus310PrizeTypeTools = enumTools('Bonus310PrizeType', Bonus310PrizeType);
export enum Bonus310PickBonusPrizeType {
  Multiplier = 0,
  Collect = 1,
}
export const Bonus310PickBonusPrizeTypeTools = enumTools('Bonus310PickBonusPrizeType', Bonus310PickBonusPrizeType);

class Copyable {
  copy(): this {
    return Object.assign(new (this.constructor as new () => this)(), this);
  }
}
class Reward extends Copyable {
  id = int();
  rewardValue = 0;
  additionalValue = 0;
}
export class Bonus310WheelPrize extends Reward {
  prizeType = enumOf(Bonus310PrizeTypeTools, Bonus310PrizeType.Coins);
}
export class Bonus310PickPrize extends Reward {
  prizeType = enumOf(Bonus310PickBonusPrizeTypeTools, Bonus310PickBonusPrizeType.Multiplier);
}
export class Bonus310PrizeMessage extends Reward {
  type = '';
}
export class Bonus310WheelSector extends Copyable {
  itemId = 0;

  constructor(
    public sectorIndex = 0,
    public contentType = Bonus310PrizeType.Coins,
    public contentItemId = 0,
  ) {
    super();
  }
}
export class Bonus310WheelState {
  winType = ExtraWinType.Normal;
  bonusState: string | undefined;
  wonPrize: Bonus310WheelPrize | undefined;
  prizes: Bonus310WheelPrize[] = [];
  newPrizes: Bonus310WheelPrize[] = [];
}

export class Bonus310WheelConfig extends WheelSpinConfig {
  wheelSectors = [
    ...[1, 2, 4, 5, 7, 8, 10, 11].map((index) => new Bonus310WheelSector(index)),
    ...[3, 9].map((index) => new Bonus310WheelSector(index, Bonus310PrizeType.FreeSpins)),
    new Bonus310WheelSector(6, Bonus310PrizeType.Jackpot, 1),
    new Bonus310WheelSector(0, Bonus310PrizeType.Jackpot, 2),
  ];
}

export class Bonus310WheelSectorsModifier {
  modify(prizes: readonly Bonus310WheelPrize[], { wheelSectors }: Pick<Bonus310WheelConfig, 'wheelSectors'>) {
    const pool = wheelSectors.map((sector) => sector.copy());
    return prizes
      .map(({ id, prizeType, additionalValue }) => {
        const place = pool.findIndex(
          ({ contentType, contentItemId }) =>
            contentType === prizeType && (prizeType !== Bonus310PrizeType.Jackpot || contentItemId === additionalValue),
        );
        if (place < 0) throw new InvalidOperationException(`The wheel has no sector for the prize ${id}`);
        return Object.assign(pool.splice(place, 1)[0]!, { itemId: id });
      })
      .sort((one, other) => one.sectorIndex - other.sectorIndex);
  }
}

export class AfterBonusEventWin {
  constructor(readonly reward: number) {}
}
export class AfterBonusEventFreeSpinsStart {
  constructor(
    readonly count: number,
    readonly totalCount: number,
    readonly additionalValue: number,
  ) {}
}
