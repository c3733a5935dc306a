import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { TransactionSource } from '#framework/enums/TransactionSource';
import type { XpMode } from './XpMode';

export interface IXpMultiplierStore {
  /** True when the player has bought it. */
  buyAsync(mode: XpMode, source: TransactionSource, token: CancellationToken): Promise<boolean>;
}
export const IXpMultiplierStore = service<IXpMultiplierStore>('IXpMultiplierStore');
