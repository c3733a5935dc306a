import { service } from '#core/di/service';
import type { Signal } from '#core/signals/Signal';
import type { FormatTimerBehavior, IHoursFormatTimerUiControl, ITimerUi } from './FormatTimerBehavior';

/** A countdown that writes into a timer view. Each user gets its own. */
export interface IFormattedCountdownTimerController {
  readonly timeElapsed: Signal;
  readonly notifyBeforeEnd: Signal;
  /** Makes the timer emit `notifyBeforeEnd` when this many seconds are left. It may be called for several times. */
  setRemainingTimeToNotify(seconds: number): void;
  attachBehavior(type: new () => FormatTimerBehavior): void;
  setUiTimer(timer: ITimerUi | IHoursFormatTimerUiControl): void;
  /** Sets the remaining time in milliseconds. A running timer continues from there. */
  updateTime(left: number): void;
  startTimer(): void;
  dispose(): void;
}
export const IFormattedCountdownTimerController = service<IFormattedCountdownTimerController>(
  'IFormattedCountdownTimerController',
);
