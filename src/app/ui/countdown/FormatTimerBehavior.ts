import { withSettings } from '../controllers/withSettings';
import { type TimeFormat, timeTexts } from './timeTexts';

/** A view that never shows days. */
export interface IHoursFormatTimerUiControl {
  hoursText: string;
  minutesText: string;
  secondsText: string;
}
/** A view that shows a time in days, or in hours, minutes and seconds. */
export interface ITimerUi extends IHoursFormatTimerUiControl {
  daysText: string;
  switchToDaysFormat(): void;
  switchToHoursMinutesSecondsState(): void;
}

/** Writes the time that is left into a view. */
export abstract class FormatTimerBehavior {
  constructor(private readonly format: TimeFormat) {}

  /** A negative time changes nothing. */
  updateUi(timer: ITimerUi | IHoursFormatTimerUiControl, left: number) {
    if (left < 0) return;
    const hasDays = 'switchToDaysFormat' in timer;
    const texts = timeTexts(left, hasDays ? this.format : {});
    if (hasDays && texts.showsDays) {
      timer.daysText = texts.days;
      timer.switchToDaysFormat();
      return;
    }
    timer.hoursText = texts.hours;
    timer.minutesText = texts.minutes;
    timer.secondsText = texts.seconds;
    if (hasDays) timer.switchToHoursMinutesSecondsState();
  }
}

/**
 * Returns a behaviour class for a format: `class DaysTimerBehavior extends formatTimerBehavior({ daysFrom: DAY }) {}`.
 */
export const formatTimerBehavior = (format: TimeFormat) => withSettings(FormatTimerBehavior, format);

export class HoursFormatTimerBehavior extends formatTimerBehavior({}) {}
