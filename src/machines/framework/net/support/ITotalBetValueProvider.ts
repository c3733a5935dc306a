import { service } from '#core/di/service';

export interface ITotalBetValueProvider {
  readonly totalBetValue: number;
  /** The machine's standard maximum bet. */
  readonly minMaxBetValue: number;
}
export const ITotalBetValueProvider = service<ITotalBetValueProvider>('ITotalBetValueProvider');
