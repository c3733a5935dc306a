import { expect, test } from 'vitest';
import { testAddresses } from '#test/addressRows';
import { client, testClients } from '#test/clientRows';
import { headlessClient } from '#test/headlessClient';
import { HatchingGiftsApi } from './HatchingGiftsApi';
import { HatchingGiftsModule } from './HatchingGiftsModule';
import { HatchingGiftsLifetimeScopeProvider } from './hatchingGiftsServices';
import { HatchingGiftsTooltip } from './scoped/HatchingGiftsTooltip';

testClients([client(HatchingGiftsApi, { refreshStateAsync: [[], { gifts: [] }] })]);
testAddresses([['POST hatching-gifts/refresh-state', (scope) => scope.create(HatchingGiftsApi).refreshStateAsync()]]);

test('showing the tooltip again starts its three seconds anew', async () => {
  const { scope, play, wait } = await headlessClient(new HatchingGiftsModule());
  const { value: featureScope } = await play(
    scope.resolve(HatchingGiftsLifetimeScopeProvider).getCurrentLifeTimeScope(),
  );
  const tooltip = featureScope.resolve(HatchingGiftsTooltip);
  await play(tooltip.initializeAsync());
  tooltip.show();
  await wait(2000);
  tooltip.hideThenShow();
  await wait(2000);
  const afterFourSeconds = tooltip.isShown;
  await wait(1100);
  expect({ afterFourSeconds, atTheEnd: tooltip.isShown }).toEqual({ afterFourSeconds: true, atTheEnd: false });
});
