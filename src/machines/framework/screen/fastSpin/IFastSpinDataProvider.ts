import { service } from '#core/di/service';

export interface IFastSpinDataProvider {
  /** Fast spin is on for the current spin. */
  readonly isFastSpinFeatureEnabled: boolean;
  /** How many times faster the reels turn in a fast spin. */
  readonly timeScale: number;
}
export const IFastSpinDataProvider = service<IFastSpinDataProvider>('IFastSpinDataProvider');
