import { expect, test, vi } from 'vitest';
import { IPersonalAdsController } from '#app/topPanel/settings/IPersonalAdsController';
import { TailoredAdsStatus } from '#framework/api/tailoredAds/TailoredAdsConsentStatus';
import { testAddresses } from '#test/addressRows';
import { client, testClients } from '#test/clientRows';
import { serverClient } from '#test/serverClient';
import { TailoredAdsApi } from './TailoredAdsApi';
import { TailoredAdsModule } from './TailoredAdsModule';

const { Accepted, Declined } = TailoredAdsStatus;

testClients([
  client(TailoredAdsApi, { setStatusAsync: [[1, Accepted], undefined], getStatusAsync: [[], { status: 'Accepted' }] }),
]);
testAddresses([
  [
    'POST tailored-ads/set-status configId=1&status=Declined',
    (scope) => scope.create(TailoredAdsApi).setStatusAsync(1, Declined),
  ],
]);

test('the consent that the player gives or takes back is the one that is read next', async () => {
  const ads = serverClient(new TailoredAdsModule()).scope.resolve(IPersonalAdsController);
  for (const [isAccepted, status] of [
    [true, Accepted],
    [false, Declined],
  ] as const) {
    await ads.setConsentAsync((await ads.getConsentStatusAsync())!, isAccepted);
    expect((await ads.getConsentStatusAsync())!.adsStatus).toBe(status);
  }
});

test('a choice that did not reach the server is sent again', async () => {
  const { scope, server } = serverClient(new TailoredAdsModule());
  const ads = scope.resolve(IPersonalAdsController);
  const former = (await ads.getConsentStatusAsync())!;
  server.faults.add({ kind: 'away', path: 'set-status', times: 2 });
  vi.useFakeTimers();
  const storing = ads.setConsentAsync(former, true);
  const next = ads.getConsentStatusAsync();
  await vi.advanceTimersByTimeAsync(30_000);
  await storing;
  expect((await next)!.adsStatus, 'read in between').toBe(Accepted);
});
