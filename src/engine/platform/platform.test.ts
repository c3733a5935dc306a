import { afterEach, expect, test, vi } from 'vitest';
import { recordLog } from '#core/logging/testing';
import { ObjectPool } from './ObjectPool';
import { SynchronizationContext } from './SynchronizationContext';
import { BrowserUtils } from './web/BrowserUtils';
import { MediaUtils } from './web/MediaUtils';
import { RequestAnimationFrame } from './web/RequestAnimationFrame';

afterEach(() => void vi.useRealTimers());

test('deferred actions share a timer and all run; what they queue waits for the next one', () => {
  vi.useFakeTimers();
  using log = recordLog();
  const context = new SynchronizationContext();
  const calls: string[] = [];
  context.marshalAsync(() => context.marshalAsync(() => calls.push('later')));
  context.marshalAsync(() => expect.fail('broken'));
  context.postAsync((text) => calls.push(text), 'last');
  expect([calls, vi.getTimerCount()]).toEqual([[], 1]);
  vi.runOnlyPendingTimers();
  expect([calls, log.errors.length]).toEqual([['last'], 1]);
  vi.runOnlyPendingTimers();
  expect(calls).toEqual(['last', 'later']);
});

test('a pool gives back the last object freed, and makes one when it is empty', () => {
  const pool = new ObjectPool({ create: () => 'new' });
  pool.free('a');
  pool.free('b');
  expect([pool.alloc(), pool.alloc(), pool.alloc(), pool.allocated]).toEqual(['b', 'a', 'new', 1]);
});

test('a host without animation frames gets them from a timer, 16 ms apart', () => {
  vi.useFakeTimers({ now: 1000 });
  const host = {} as Pick<Window, 'requestAnimationFrame' | 'cancelAnimationFrame'>;
  RequestAnimationFrame.initialize(host);
  const times: number[] = [];
  const request = () => host.requestAnimationFrame((time) => times.push(time));
  request();
  vi.advanceTimersByTime(5);
  request();
  request();
  host.cancelAnimationFrame(request());
  vi.runAllTimers();
  expect(times).toEqual([1000, 1016, 1032]);
});

test.each([
  ['Chrome/91.0.4472 Safari/537.36', 'Chrome', '91.0.4472', 'audio/ogg', 200],
  ['Chrome/92.0.4515 Safari/537.36 Edg/92.0.902', 'Chromium Edge', '92.0.902', 'audio/ogg', 70],
  ['Chrome/64.0 Safari/537.36 Edge/18.17763', 'Microsoft Edge', '18.17763', 'audio/mpeg', 200],
  ['Chrome/120.0 Safari/537.36 OPR/106.0', 'Opera', '106.0', 'audio/ogg', 200],
  ['AppleWebKit/605.1.15 Version/14.1 Safari/605.1.15', 'Safari', '14.1', 'audio/mpeg', 60],
  [
    '(iPhone) AppleWebKit/605.1.15 Version/17.0 EdgiOS/120.0 Safari/605.1.15',
    'Chromium Edge',
    '120.0',
    'audio/mpeg',
    60,
  ],
  ['(iPhone) AppleWebKit/605.1.15 Mobile/15E148 [an app]', undefined, '', 'audio/mpeg', 60],
  ['(X11; rv:121.0) Gecko/20100101 Firefox/121.0', 'Firefox', '121.0', 'audio/ogg', 200],
  ['(Trident/7.0; rv:11.0) like Gecko', 'Microsoft Internet Explorer', '11.0', 'audio/mpeg', 200],
  ['unheard of', undefined, '', 'audio/ogg', 200],
])('%s', (userAgent, name, version, audio, players) => {
  const browser = new BrowserUtils(userAgent);
  expect([browser.browser, browser.browserVersion]).toEqual([name, version]);
  expect(MediaUtils.resolveAudioMimeTypes(browser)).toEqual([audio]);
  expect(MediaUtils.initMediaPlayersRestrictions(browser).restrictions.maxCount).toBe(players);
});
