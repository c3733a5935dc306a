import { DAY, HOUR, MINUTE, SECOND } from '#core/dates';

/** A view of the time that is left, without seconds. */
export interface IDaysHoursMinutesTimerUi {
  daysText: string;
  hoursText: string;
  minutesText: string;
  switchToHoursMinutesState(): void;
  switchToDaysHoursMinutesState(): void;
}

/** The last minute reads 01, so that nobody thinks that it is over. */
export class DaysHoursMinutesTimerFormatter {
  updateUi(view: IDaysHoursMinutesTimerUi, milliseconds: number) {
    const days = Math.trunc(milliseconds / DAY);
    const isLastMinute = milliseconds < MINUTE && milliseconds >= SECOND;
    view.daysText = String(days);
    if (days === 0) view.switchToHoursMinutesState();
    else view.switchToDaysHoursMinutesState();
    view.hoursText = twoDigits((milliseconds / HOUR) % 24);
    view.minutesText = twoDigits(isLastMinute ? 1 : (milliseconds / MINUTE) % 60);
  }
}

const twoDigits = (value: number) => String(Math.trunc(value)).padStart(2, '0');
