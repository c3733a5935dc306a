import { service } from '#core/di/service';

/** A machine that knows power play registers this in its own scope. */
export interface IPowerPlayModelProvider {
  readonly powerPlayModel: { readonly bets: readonly unknown[]; readonly currentLiquidPercent: number } | undefined;
}
export const IPowerPlayModelProvider = service<IPowerPlayModelProvider>('IPowerPlayModelProvider');
