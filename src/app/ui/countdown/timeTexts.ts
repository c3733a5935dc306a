import { DAY, HOUR, MINUTE, SECOND, twoDigits } from '#core/dates';

export interface TimeFormat {
  /** The milliseconds left from which days are shown; left out: never. */
  readonly daysFrom?: number;
  readonly daysRound?: 'down' | 'up';
  /** Left out: the bare number. */
  readonly daysText?: (days: number) => string;
  /** 25 hours read 01, not 25. */
  readonly hoursOfDay?: boolean;
  /** The end reads as 0 days. */
  readonly zeroAsDays?: boolean;
}

/** Two digits at least, except days. With days, the hours are those of the day. */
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

/** "05h 07m", under an hour "07m 09s"; whole days are dropped. */
export function shortTime(left: number): string {
  const { hours, minutes, seconds } = timeTexts(left, { hoursOfDay: true });
  return left >= HOUR ? `${hours}h ${minutes}m` : `${minutes}m ${seconds}s`;
}

const count = (time: number, unit: number) => twoDigits(Math.floor(time / unit));
