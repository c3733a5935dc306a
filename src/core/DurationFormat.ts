import { DAY, HOUR, MINUTE, SECOND, twoDigits } from './dates';

export class DurationFormat {
  /** Fills in %dd, %hh, %mm and %ss, each with two digits at least. */
  static format(milliseconds: number, pattern: string): string {
    const counts = {
      dd: milliseconds / DAY,
      hh: (milliseconds / HOUR) % 24,
      mm: (milliseconds / MINUTE) % 60,
      ss: (milliseconds / SECOND) % 60,
    };
    return pattern.replace(/%(dd|hh|mm|ss)/g, (_token, unit: keyof typeof counts) =>
      twoDigits(Math.trunc(counts[unit])),
    );
  }
}
