import { expect, test } from 'vitest';
import { DAY, HOUR, MINUTE } from '#core/dates';
import { headlessClient } from '#test/headlessClient';
import { formatTimerBehavior } from './FormatTimerBehavior';
import { IFormattedCountdownTimerController } from './IFormattedCountdownTimerController';
import { shortTime, type TimeFormat, timeTexts } from './timeTexts';

test.each<[number, TimeFormat, string]>([
  [25 * HOUR + 61_999, {}, '25:01:01'],
  [25 * HOUR, {}, '25:00:00'],
  [2 * DAY, { daysFrom: 2 * DAY + 1 }, '48:00:00'],
  [2 * DAY + HOUR, { daysFrom: DAY }, '2 01:00:00'],
  [2 * DAY + HOUR, { daysFrom: DAY, daysRound: 'up', daysText: (days) => `${days} days` }, '3 days 01:00:00'],
  [0, { daysFrom: DAY, zeroAsDays: true }, '0 00:00:00'],
  [-5, {}, '00:00:00'],
])('%d ms as %o read %s', (left, format, expected) => {
  const { showsDays, days, hours, minutes, seconds } = timeTexts(left, format);
  expect(`${showsDays ? `${days} ` : ''}${hours}:${minutes}:${seconds}`).toBe(expected);
});

test('a short time has two units', () => {
  const times = [7 * DAY - MINUTE, 30 * HOUR + 7 * MINUTE, 7 * MINUTE + 9000];
  expect(times.map(shortTime)).toEqual(['6d 23h', '30h 07m', '07m 09s']);
});

test('a countdown writes each second once, warns before its end, and ends once', async () => {
  const { scope, wait } = await headlessClient();
  const happened: string[] = [];
  const view = {
    ...{ daysText: '', hoursText: '', minutesText: '', secondsText: '' },
    switchToDaysFormat: () => happened.push(`${view.daysText} days`),
    switchToHoursMinutesSecondsState: () => happened.push(view.secondsText),
  };
  const countdown = scope.resolve(IFormattedCountdownTimerController);
  countdown.attachBehavior(class extends formatTimerBehavior({ daysFrom: DAY }) {});
  countdown.setUiTimer(view);
  countdown.setRemainingTimeToNotify(2);
  countdown.notifyBeforeEnd.add(() => happened.push('soon'), view);
  countdown.timeElapsed.add(() => happened.push('end'), view);
  countdown.updateTime(3 * DAY + 900);
  countdown.startTimer();
  await wait(100);
  countdown.updateTime(2500);
  await wait(1000);
  countdown.updateTime(2500);
  await wait(4000);
  expect(happened).toEqual(['3 days', '02', 'soon', '01', '02', 'soon', '01', '00', '00', 'end']);
});
