import { toTimeWithTotalDaysAndHoursString } from '#app/ui/countdown/timeTexts';
import { SECOND } from '#core/dates';

/** Returns a tick for a `CountdownWrapper` that writes the time only when another second has begun. */
export function everySecond(write: (time: string) => unknown) {
  let shown = -1;
  return (millisecondsLeft: number) => {
    const seconds = Math.floor(millisecondsLeft / SECOND);
    if (seconds !== shown) write(toTimeWithTotalDaysAndHoursString(millisecondsLeft));
    shown = seconds;
  };
}
