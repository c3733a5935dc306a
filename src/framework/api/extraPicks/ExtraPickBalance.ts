import { enumOf, int, list, record } from '#core/records/fields';
import { ExtraPicksType, ExtraPicksTypeTools } from '../../enums/ExtraPicksType';

/** The cap of a game for which the server names none. */
export const UNLIMITED_PICKS = 2 ** 31 - 1;

export class PickBalanceModel {
  constructor(
    public type = enumOf(ExtraPicksTypeTools, ExtraPicksType.FREE),
    public amount = 0,
    public cap = 0,
  ) {}
}

export class ExtraPickBalance {
  pickBalances = list(PickBalanceModel, []);

  get totalExtraPicksCount(): number {
    return this.pickBalances.reduce((sum, { amount }) => sum + amount, 0);
  }

  /** The picks that play accumulates. */
  get accumulatedExtraPickModel(): PickBalanceModel | undefined {
    return this.pickBalances.find(({ type }) => type === ExtraPicksType.FREE);
  }
}

export class ExtraPickGameInfoDto {
  gameId = int();
  extraPickBalance = record(ExtraPickBalance);
  cap = int(UNLIMITED_PICKS);
}
