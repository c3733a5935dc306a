import { shortTime, timeTexts } from '#app/ui/countdown/timeTexts';
import { DAY } from '#core/dates';

/** What is left of a time that may take weeks: "13d 05h", and on its last day "05h 07m". */
export function petTime(left: number): string {
  const { showsDays, days, hours } = timeTexts(left, { daysFrom: DAY });
  return showsDays ? `${days}d ${hours}h` : shortTime(left);
}
