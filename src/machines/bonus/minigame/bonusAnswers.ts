import { enumOf, int, type RecordClass } from '#core/records/fields';
import { BonusPrizeType, BonusPrizeTypeTools } from '#framework/enums/BonusPrizeType';
import type { BonusLevelResponse, BonusPrizeMessagesResponse } from '../../framework/net/api/bonusRecords';

export enum BonusState {
  Open,
  Restored,
  Closed,
}

export const BonusGameConstants = {
  OPEN_STATE: 'OPEN',
  RESTORED_STATE: 'RESTORED',
  CLOSED_STATE: 'CLOSED',
  // The keys of additional values.
  PROGRESSIVE_PRIZE_POOL: 'PROGRESSIVE_PRIZE_POOL',
  USER_CHOISE_IN_NEW_LEWEL: 'USER_CHOISE_IN_NEW_LEWEL',
  ROOM_NUMBER: 'ROOM_NUMBER',
  MULTIPLIERS: 'MULTIPLIERS',
} as const;

export class BonusLevelResponseExtensions {
  static getBonusState({ bonusState }: BonusLevelResponse) {
    if (bonusState === BonusGameConstants.CLOSED_STATE) return BonusState.Closed;
    return bonusState === BonusGameConstants.RESTORED_STATE ? BonusState.Restored : BonusState.Open;
  }

  static isLast(response: BonusLevelResponse) {
    return this.getBonusState(response) === BonusState.Closed;
  }

  static getAdditionalValue({ additionalValues }: BonusLevelResponse, key: string, fallback = 0) {
    const value = additionalValues?.get(key);
    return typeof value === 'number' ? value : fallback;
  }

  static getAdditionalValueList({ additionalValues }: BonusLevelResponse, key: string) {
    const value = additionalValues?.get(key);
    return Array.isArray(value) ? (value as number[]) : undefined;
  }

  static getPrizeMessage<T extends object>(
    response: BonusPrizeMessagesResponse,
    type: RecordClass<T>,
    test: (prize: T) => boolean,
  ) {
    return response.getBonusPrizeMessages(type).find(test);
  }

  static getLastWinIdFromIcons({ icons }: BonusLevelResponse) {
    return Math.trunc(icons.at(-1) ?? 0);
  }
}

export class BonusPrize {
  id = int();
  type = enumOf(BonusPrizeTypeTools, BonusPrizeType.ADDITIONAL_PICKS);
}
export class CoinsPrizeWithAmount extends BonusPrize {
  coinsPrize = 0;
  amount = 0;
}
export class CoinsOrJackpotPrize extends BonusPrize {
  coinsPrize = 0;
  jackpotId = int();
}
export class FreeSpinsPrize extends BonusPrize {
  freeSpinsNumber = int();
  freeSpinModeId = int();
}
export class JackpotPrize extends BonusPrize {
  jackpotId = int();
}
