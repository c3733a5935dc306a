import { service } from '#core/di/service';
import type { PackageBet } from './powerPlayMessages';

export interface PowerPlayModel {
  /** Without any, no package is left. */
  readonly bets: readonly PackageBet[];
  readonly currentLiquidPercent: number;
  readonly spinsLeft: number;
}
/** A machine that knows power play registers this in its own scope. */
export interface IPowerPlayModelProvider {
  readonly powerPlayModel: PowerPlayModel | undefined;
}
export const IPowerPlayModelProvider = service<IPowerPlayModelProvider>('IPowerPlayModelProvider');
