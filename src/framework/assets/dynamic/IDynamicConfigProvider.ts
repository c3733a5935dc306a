import { service } from '#core/di/service';
import type { RecordClass } from '#core/records/fields';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { SlotFastSpinConfiguration, SupportedBonusGames } from '../../api/assets/machineItems';
import type { AssetKey } from './DynamicAssetsService';

/** Reads the configuration tables among the dynamic assets. Each read gives nothing where none is configured. */
export interface IDynamicConfigProvider {
  /** One record for each row. */
  getDynamicAssetsConfigAsync<T extends object>(
    type: RecordClass<T>,
    key: AssetKey,
    name: string,
    token?: CancellationToken,
  ): Promise<T[] | undefined>;
  /** The keys are machine ids. */
  getFastSpinConfigAsync(token?: CancellationToken): Promise<Map<number, SlotFastSpinConfiguration> | undefined>;
  getVezavSupportedBonusGamesAsync(token?: CancellationToken): Promise<SupportedBonusGames | undefined>;
}
export const IDynamicConfigProvider = service<IDynamicConfigProvider>('IDynamicConfigProvider');
