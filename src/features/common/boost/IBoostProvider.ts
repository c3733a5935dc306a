import { service } from '#core/di/service';
import type { BoostFeatureStatus, UserBoostersSettings } from './boostRecords';

export interface IBoostProvider {
  getBoostFeatureStatus(): BoostFeatureStatus;
  /** Asks the server only when nothing current is held. */
  getUserBoostSettingsAsync(): Promise<UserBoostersSettings | undefined>;
  /** Always asks the server. */
  getBoostInfoAsync(): Promise<UserBoostersSettings | undefined>;
}
export const IBoostProvider = service<IBoostProvider>('IBoostProvider');
