import { expect, test } from 'vitest';
import { client, testClients } from '#test/clientRows';
import { featureClient } from '#test/features/featureClient';
import { BottomPanelModule } from '../bottomPanel/BottomPanelModule';
import { GoddessWheelApi } from './GoddessWheelApi';
import { GoddessWheelModule } from './GoddessWheelModule';
import { GoddessWheelUiControl } from './GoddessWheelUiControl';
import { getInnerWedgeName, getOuterWedgeName } from './wedgeNames';

testClients(
  [
    client(GoddessWheelApi, {
      getStatusAsync: [[], { timeToNextSpin: 0 }],
      getWheelConfigurationAsync: [[], { outerWedges: Array.from({ length: 12 }, () => ({})) }],
      snipAsync: [['guid'], { rewards: [{}] }],
    }),
  ],
  new GoddessWheelModule(),
);

test('names the wedges by their group', () => {
  expect([getOuterWedgeName('QUAD_XP'), getOuterWedgeName('NEW')]).toEqual(['Quad XP', 'Coins']);
  expect([getInnerWedgeName('COINS', 250_000), getInnerWedgeName('BOOST', 0)]).toEqual(['250K', '0 h']);
  expect(() => getInnerWedgeName('NEW', 1)).toThrow("can't parse groupType");
});

test.each([undefined, 'cut', 'doubled'] as const)('a double press pays one spin a day (answer: %s)', async (kind) => {
  const { walk, hands, see, wait, player, server, shownCoins, takeErrors } = await featureClient('Goddess wheel', {
    modules: [new BottomPanelModule(), new GoddessWheelModule()],
  });
  const before = player.coins;
  if (kind) server.faults.add({ kind, path: 'spin', times: 2 });
  await walk(['CenterCarousel.previousBtn', 'BoostWheelCarousel.collectBtn']);
  const { spinClicked } = await see(GoddessWheelUiControl);
  spinClicked.emit();
  spinClicked.emit();
  if (kind === 'cut') {
    server.faults.add({ kind: 'late', path: 'user-info', times: 3, delay: 1000 });
    await walk(['GenericPopup.okBtn', 'GoddessWheel.spinBtn']);
    takeErrors();
  }
  await walk(['GoddessWheel.collectBtn']);
  await wait(3000);
  expect(await hands.sees('GoddessWheel')).toBe(false);
  expect(player.coins).toBeGreaterThan(before);
  expect(shownCoins()).toBe(player.coins);
});

test('a wheel that is left while it turns pays all the same, and tells of it in the lobby', async () => {
  const { walk, see, wait, player, shownCoins } = await featureClient('Goddess wheel', {
    modules: [new BottomPanelModule(), new GoddessWheelModule()],
  });
  const before = player.coins;
  await walk(['CenterCarousel.previousBtn', 'BoostWheelCarousel.collectBtn', 'GoddessWheel.spinBtn']);
  await wait(500);
  (await see(GoddessWheelUiControl)).dismiss();
  await walk(['RewardsPopup.collectBtn']);
  await wait(3000);
  expect(player.coins).toBeGreaterThan(before);
  expect(shownCoins()).toBe(player.coins);
});
