import { expect, test } from 'vitest';
import { construct, stub } from '#core/di/testing';
import { recordLog } from '#core/logging/testing';
import { ISessionTokenApi } from '#framework/api/payments/SessionTokenApi';
import { DozAdiPaymentExtraPreparer } from './DozAdiPaymentExtraPreparer';

test.each([
  ['a token', async () => ({ authToken: 'new' }), 'new', 0],
  ['no answer', async () => undefined, 'old', 1],
  ['a failure', () => Promise.reject(new Error('away')), 'old', 1],
])('the payment goes on after %s', async (_what, getSessionToken, authToken, warnings) => {
  using log = recordLog();
  const extra = { authToken: 'old' };
  await construct(DozAdiPaymentExtraPreparer, [], stub(ISessionTokenApi, { getSessionToken })).prepareAsync(extra);
  expect([extra, log.warnings.length]).toEqual([{ authToken }, warnings]);
});
