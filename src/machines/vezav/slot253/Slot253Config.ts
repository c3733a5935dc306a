import type { ICashIconsConfig } from '../../framework/components/cash/CashIconsValueComponent';
import type { ILandingIconsConfig } from '../../framework/components/landing/landingIcons';

const cashIconIds = [16, 17, 18, 19, 20];

export interface IRandomIconsEngineConfig extends ICashIconsConfig {
  readonly regularEngineIndex: number;
}

export class Slot253Config implements IRandomIconsEngineConfig, ILandingIconsConfig {
  readonly cashIconIds = cashIconIds;
  readonly regularEngineIndex = 0;
  readonly landingIcons = { Scatter: [1], CashIcons: cashIconIds };
  /** So many cash icons start the re-spins. */
  readonly cashIconsToWin = 6;
}
