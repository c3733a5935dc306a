import { expect, test } from 'vitest';
import { coins } from '#framework/api/rewards/BundlesApi.standin';
import { PaymentPageType } from '#framework/enums/PaymentPageType';
import { PaymentType } from '#framework/enums/PaymentType';
import { intoMachine } from '#standin/features';
import { client, testClients } from '#test/clientRows';
import { featureClient } from '#test/features/featureClient';
import { pageIdOf } from '../common/payments/pages/PaymentPageApi.standin';
import { QpxaApi } from './QpxaApi';
import { RorurOrizedoModule } from './RorurOrizedoModule';

const name = 'Lucky scratch';
testClients([
  client(
    QpxaApi,
    {
      getMultipliersAsync: [[], [1, 1, 1, 2, 2, 3, 3, 5, 10]],
      isPaidAsync: [[7], true],
      playAsync: [[7, 'guid'], { coins: 300_000 }],
      cancelPurchaseAsync: [[7], true],
    },
    (player, server) => {
      server.features.show(player, server.features.find(name)!);
      for (const page of [{ page: PaymentPageType.Coins }, { sells: PaymentType.RorurOrizedo }] as const) {
        server.features.tell('purchase', player, [coins(300_000)], pageIdOf(page));
      }
    },
  ),
]);

const start = () => featureClient(name, { modules: [new RorurOrizedoModule()] });
const buyCoins = [
  'TopPanel.buyCoinsBtn',
  { press: 'BuyLine.buyBtn', index: 0 },
  'PurchaseSuccessfulPopup.collectBtn',
] as const;

test('a paid scratch multiplies the bought coins once, also after a failed call', async () => {
  const { walk, wait, player, server, shownCoins, takeErrors } = await start();
  const before = player.coins;
  player.setNextOutcome('luckyScratch', 5);
  server.faults.add({ kind: 'cut', path: 'qpxa/play', times: 2 });
  await walk([
    ...buyCoins,
    'RorurOrizedoPopup.buyBtn',
    'RorurOrizedoPopup.itemBtns[4]',
    'GenericPopup.okBtn',
    'RorurOrizedoPopup.itemBtns[3]',
    'RorurOrizedoPopup.collectBtn',
  ]);
  takeErrors();
  await wait(5000);
  expect([player.coins, shownCoins()]).toEqual([before + 1_800_000, before + 1_800_000]);
});

test('a game that the store has yet to verify opens as soon as it has', async () => {
  const { walk, wait, player, server, takeErrors } = await start();
  player.setNextOutcome('luckyScratch', 10);
  await walk(buyCoins);
  const before = player.coins;
  server.faults.add({ kind: 'away', path: 'transaction/update', times: 2 });
  await walk(['RorurOrizedoPopup.buyBtn', 'GenericPopup.okBtn']);
  await wait(21_000);
  await walk(['PurchaseSuccessfulPopup.collectBtn', 'RorurOrizedoPopup.itemBtns[0]', 'RorurOrizedoPopup.collectBtn']);
  takeErrors();
  expect(player.coins).toBe(before + 3_000_000);
});

test('the scratch is offered once for a purchase that was completed after a restart', async () => {
  const modules = () => [new RorurOrizedoModule()];
  const first = await featureClient(name, { store: 'apple', modules: modules() });
  const { server, storage } = first;
  server.faults.add({ kind: 'away', path: 'transaction/update' });
  await first.walk([...buyCoins.slice(0, 2), { see: 'GenericPopup' }]);
  first.game.dispose();
  server.faults.clear();
  const second = await featureClient(undefined, { store: 'apple', modules: modules(), server, storage });
  await second.walk(['PurchaseSuccessfulPopup.collectBtn', 'RorurOrizedoPopup.closeBtn']);
  expect(await second.hands.sees('RorurOrizedoPopup')).toBe(false);
});

test.each([
  ['was not booked', 'error'],
  ['was booked unseen', 'cut'],
] as const)('whoever leaves a paid scratch whose press %s is told in the next lobby', async (_what, kind) => {
  const { walk, wait, player, server, shownCoins, takeErrors } = await start();
  player.setNextOutcome('luckyScratch', 5);
  await walk([...buyCoins, 'RorurOrizedoPopup.buyBtn']);
  const before = player.coins;
  server.faults.add({ kind, path: 'qpxa/play', times: 2 });
  await walk(['RorurOrizedoPopup.itemBtns[4]', 'GenericPopup.okBtn', 'RorurOrizedoPopup.closeBtn']);
  await walk([...intoMachine, 'TopPanel.leftBtn', { stage: 'LobbyStage' }]);
  takeErrors();
  await walk(['RewardsPopup.collectBtn']);
  await wait(5000);
  expect([player.coins, shownCoins()]).toEqual([before + 1_500_000, before + 1_500_000]);
});
