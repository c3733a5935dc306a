import { DAY, HOUR, MINUTE, SECOND, twoDigits } from '#core/dates';

export interface TimeFormat {
  /** Days are shown while at least this many milliseconds are left. By default they are never shown. */
  readonly daysFrom?: number;
  readonly daysRound?: 'down' | 'up';
  /** Formats the number of days. By default the bare number is shown. */
  readonly daysText?: (days: number) => string;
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
  const { daysFrom = Infinity, daysRound, daysText = String, zeroAsDays = false } = format;
  const left = Math.max(0, millisecondsLeft);
  const showsDays = left >= daysFrom || (zeroAsDays && left === 0);
  return {
    showsDays,
    days: daysText(daysRound === 'up' ? Math.ceil(left / DAY) : Math.floor(left / DAY)),
    hours: count(showsDays ? left % DAY : left, HOUR),
    minutes: count(left % HOUR, MINUTE),
    seconds: count(left % MINUTE, SECOND),
  };
}

/** A remaining time as on a clock: "05:07:09", and from one day on "2d 05h". */
export function toTimeWithTotalDaysAndHoursString(left: number): string {
  const { showsDays, days, hours, minutes, seconds } = timeTexts(left, { daysFrom: DAY });
  return showsDays ? `${days}d ${hours}h` : `${hours}:${minutes}:${seconds}`;
}

/** A remaining time in two units: "6d 23h" from two days on, then "30h 12m", and in its last hour "07m 09s". */
export function shortTime(left: number): string {
  const { showsDays, days, hours, minutes, seconds } = timeTexts(left, { daysFrom: 2 * DAY });
  if (showsDays) return `${days}d ${hours}h`;
  return left >= HOUR ? `${hours}h ${minutes}m` : `${minutes}m ${seconds}s`;
}

const count = (time: number, unit: number) => twoDigits(Math.floor(time / unit));
