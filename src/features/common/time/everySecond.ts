import { timeTexts } from '#app/ui/countdown/timeTexts';
import { DAY, SECOND } from '#core/dates';

/** Formats a time as "05:07:09", and from one day on as "2d 05h". */
export function toTimeWithTotalDaysAndHoursString(millisecondsLeft: number) {
  const { showsDays, days, hours, minutes, seconds } = timeTexts(millisecondsLeft, { daysFrom: DAY });
  return showsDays ? `${days}d ${hours}h` : `${hours}:${minutes}:${seconds}`;
}

/** Returns a tick for a `CountdownWrapper` that writes the time only when another second has begun. */
export function everySecond(write: (time: string) => unknown) {
  let shown = -1;
  return (millisecondsLeft: number) => {
    const seconds = Math.floor(millisecondsLeft / SECOND);
    if (seconds !== shown) write(toTimeWithTotalDaysAndHoursString(millisecondsLeft));
    shown = seconds;
  };
}
