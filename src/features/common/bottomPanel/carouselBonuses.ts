import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';

// The bonuses of other features that the carousel offers. Each item shows while its feature is there and enabled.

export interface ICarouselBonus {
  /** When it can be played next. Without a moment to come, it can be played now. */
  getReadyAtAsync(token: CancellationToken): Promise<Date | undefined>;
  /** Plays it over the lobby. */
  openAsync(token: CancellationToken): Promise<unknown>;
}

export interface IDailyBonusManager extends ICarouselBonus {
  readonly dailyBonusLobbyButtonVisible: boolean;
}
// Unprovided: no server offers the daily bonus yet.
export const IDailyBonusManager = service<IDailyBonusManager>('IDailyBonusManager');

export interface ITtbCarouselBonus extends ICarouselBonus {
  readonly isFeatureEnabled: boolean;
}
export const ITtbCarouselBonus = service<ITtbCarouselBonus>('ITtbCarouselBonus');

export const IAlwaysWinMachine = service<ICarouselBonus>('IAlwaysWinMachine');

export interface IBoostWheel extends ICarouselBonus {
  readonly isFeatureEnabled: boolean;
}
export const IBoostWheel = service<IBoostWheel>('IBoostWheel');
