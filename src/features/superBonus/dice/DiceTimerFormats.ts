import { DAY, HOUR, MINUTE, SECOND } from '#core/dates';

type Text = { text: string };
const twoDigits = (value: number) => String(Math.trunc(value)).padStart(2, '0');

export const DiceTimerFormats = {
  makeUpdateDiceTimerDaysHoursFormatFunction: (tick: () => void, node: Text) => (remaining: number) => {
    tick();
    node.text = `${Math.trunc(remaining / DAY)}d ${twoDigits((remaining / HOUR) % 24)}h`;
  },
  makeUpdateDiceTimerHoursMinutesSecondsFormatFunction:
    (tick: () => void, hours: Text, minutes: Text, seconds: Text) => (remaining: number) => {
      tick();
      hours.text = twoDigits(remaining / HOUR);
      minutes.text = twoDigits((remaining / MINUTE) % 60);
      seconds.text = twoDigits((remaining / SECOND) % 60);
    },
};
