import { service } from '#core/di/service';
import type { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { CashbackType } from '#framework/enums/CashbackType';
import type { CashbackBalanceDto, CashbackBalancesDto, CashbackStatusDto, CashbackStatusesDto } from './cashbackModels';

// What other features may ask of the cashback.

export interface ICashbackFeatureChecker {
  isSpecificCashbackFeatureDisabled(type: CashbackType): boolean;
}
export const ICashbackFeatureChecker = service<ICashbackFeatureChecker>('ICashbackFeatureChecker');

export interface ICashbackDataProvider {
  readonly statusesUpdated: Signal<[statuses: CashbackStatusesDto]>;
  /** A variant was switched on or off, or ends at another time than before. */
  readonly activationPeriodChanged: Signal<[status: CashbackStatusDto]>;
  readonly balances: CashbackBalancesDto;
  readonly statuses: CashbackStatusesDto;
  updateBalancesAsync(token?: CancellationToken): Promise<void>;
  getBalance(type: CashbackType): CashbackBalanceDto | undefined;
  /** A balance of 0 counts as well. */
  hasBalance(type: CashbackType): boolean;
  getStatus(type: CashbackType): CashbackStatusDto | undefined;
  /** It stays true after the variant has ended; `getStatus(type)?.isActive` tells whether it is on. */
  hasStatus(type: CashbackType): boolean;
}
export const ICashbackDataProvider = service<ICashbackDataProvider>('ICashbackDataProvider');
