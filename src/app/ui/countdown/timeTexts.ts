import { DAY, HOUR, MINUTE, SECOND, twoDigits } from '#core/dates';

export interface TimeFormat {
  /** Days are shown while at least this many milliseconds are left. By default they are never shown. */
  readonly daysFrom?: number;
  readonly daysRound?: 'down' | 'up';
  /** Formats the number of days. By default the bare number is shown. */
  readonly daysText?: (days: number) => string;
  /** Shows only the hours of the day, so that 25 hours read "01". */
  readonly hoursOfDay?: boolean;
  /** Shows "0 days" when the time is over. */
  readonly zeroAsDays?: boolean;
}

/**
 * The parts of a time as texts. All but the days have at least two digits. When days are shown, the hours are those of
 * the last day.
 */
export interface TimeTexts {
  showsDays: boolean;
  days: string;
  hours: string;
  minutes: string;
  seconds: string;
}

export function timeTexts(millisecondsLeft: number, format: TimeFormat): TimeTexts {
  const { daysFrom = Infinity, daysRound, daysText = String, hoursOfDay, zeroAsDays = false } = format;
  const left = Math.max(0, millisecondsLeft);
  const showsDays = left >= daysFrom || (zeroAsDays && left === 0);
  return {
    showsDays,
    days: daysText(daysRound === 'up' ? Math.ceil(left / DAY) : Math.floor(left / DAY)),
    hours: count(showsDays || hoursOfDay ? left % DAY : left, HOUR),
    minutes: count(left % HOUR, MINUTE),
    seconds: count(left % MINUTE, SECOND),
  };
}

/** Formats a time as "05h 07m", or below an hour as "07m 09s". Whole days are dropped. */
export function shortTime(left: number): string {
  const { hours, minutes, seconds } = timeTexts(left, { hoursOfDay: true });
  return left >= HOUR ? `${hours}h ${minutes}m` : `${minutes}m ${seconds}s`;
}

const count = (time: number, unit: number) => twoDigits(Math.floor(time / unit));
