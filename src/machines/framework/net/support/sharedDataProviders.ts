import { inject } from '#core/di/inject';
import type { CommunalJackpotBonusModel, ISocialJackpotBonusProvider } from './ISocialJackpotBonusProvider';
import type { ITotalBetValueProvider } from './ITotalBetValueProvider';
import { ISlotSharedDataStorage } from './TaggedDataStore';

export const TOTAL_BET_VALUE = 'TOTAL_BET_VALUE';
export const MIN_MAX_BET_VALUE = 'MIN_MAX_BET_VALUE';
export const COMMUNAL_JACKPOT_BONUS_MODEL = 'COMMUNAL_JACKPOT_BONUS_MODEL';

export class SlotSharedDataTotalBetProvider implements ITotalBetValueProvider {
  private readonly slotSharedDataStorage = inject(ISlotSharedDataStorage);

  get totalBetValue() {
    return this.slotSharedDataStorage.get<number>(TOTAL_BET_VALUE) ?? 0;
  }

  get minMaxBetValue() {
    return this.slotSharedDataStorage.get<number>(MIN_MAX_BET_VALUE) ?? 0;
  }
}

export class SlotSharedDataSocialJackpotBonusProvider implements ISocialJackpotBonusProvider {
  private readonly slotSharedDataStorage = inject(ISlotSharedDataStorage);

  get isSocialJackpotBonusExist() {
    return this.getSocialJackpotBonusModel()?.isExist() ?? false;
  }

  getSocialJackpotBonusModel() {
    return this.slotSharedDataStorage.get<CommunalJackpotBonusModel>(COMMUNAL_JACKPOT_BONUS_MODEL);
  }
}
