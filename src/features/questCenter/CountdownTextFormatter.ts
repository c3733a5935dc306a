import { shortTime, timeTexts } from '#app/ui/countdown/timeTexts';
import { DAY, twoDigits } from '#core/dates';

/** Writes a time as "02d 05h", below a day as "05h 30m", and below an hour as "12m 34s". */
export function countdownText(left: number): string {
  if (left < DAY) return shortTime(left);
  const { days, hours } = timeTexts(left, { daysFrom: DAY, daysText: (count) => `${twoDigits(count)}d` });
  return `${days} ${hours}h`;
}
