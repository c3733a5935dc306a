import { enumOf, list } from '#core/records/fields';
import { CashbackBalancesResponse } from '#framework/api/cashback/cashbackRecords';
import { get, restApi } from '#framework/api/pipeline/restApi';
import { CashbackType, CashbackTypeTools } from '#framework/enums/CashbackType';

/**
 * How one variant of cashback stands now. It is a push and an entry of the server's list, and goes over the bus to all
 * who follow a variant.
 */
export class CashbackStatusChangedEvent {
  static readonly KEY = 'Cashback.StatusChanged';

  type = enumOf(CashbackTypeTools, CashbackType.Unknown);
  isActive = false;
  /** The coins that were gathered so far. */
  balance = 0;
  /** The milliseconds until the variant ends. */
  expireIn = 0;
  /** The bundle with the chest of the next capacity. */
  bundleId = 0;
  totalCapacity = 0;
  /** The bundle with the chest of the total capacity. */
  totalCapacityBundleId = 0;
  /** The machines whose spins count. An empty list stands for all. */
  machineIds = list(Number, []);
}

export class CashbackApi extends restApi('Cashback', {
  getCashbackBalancesAsync: get('cashback-balances', CashbackBalancesResponse),
  getCashbackStatusAsync: get('cashback-status', list.of(CashbackStatusChangedEvent)),
}) {}
export { CashbackApi as ICashbackApi };
