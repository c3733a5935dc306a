import { expect, test } from 'vitest';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { DAY, HOUR, SECOND } from '#core/dates';
import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { assetPack } from '#framework/api/assets/AssetsApi.standin';
import { activeOffers, addOffer } from '#framework/api/offers/PersonalOffersV3Api.standin';
import { coins } from '#framework/api/rewards/BundlesApi.standin';
import { PackageGroupReady } from '#framework/assets/assetEvents';
import { IRemoteAssetsCommander } from '#framework/assets/IRemoteAssetsCommander';
import { PersonalOfferType } from '#framework/enums/PersonalOfferType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { BlockingActionQueue } from '#framework/services/blocking/BlockingActionQueue';
import { IBlockingActionQueue } from '#framework/services/blocking/IBlockingActionQueue';
import type { Player } from '#standin/Player';
import { StandInStores } from '#standin/stores/StandInStores';
import { client, testClients } from '#test/clientRows';
import { featureClient } from '#test/features/featureClient';
import { IRollingOfferInAppMessageActionHandler } from '../common/inApp/inAppServices';
import { CheckActiveOfferEvent, RollingOffer3ReopenRequestedMessage } from '../common/personalOffers/offerMessages';
import { featureModules } from '../featureModules';
import { RollingOfferApi } from './RollingOfferApi';
import { RollingOfferStates } from './rollingOfferRecords';
import { RollingOfferHorizontalScreen, RollingOfferPuzzleScreen } from './rollingOfferScreens';

const begin = (player: Player) =>
  addOffer(player, { offerTypeId: PersonalOfferType.RollingOffer, rows: [[0, coins(1)]] });
testClients([client(RollingOfferApi, { claimFreeStepAsync: [['offer-1001', 1], undefined] }, begin)]);

const start = (layout = 'Horizontal', ...modules: ((builder: ContainerBuilder) => unknown)[]) =>
  featureClient('Rolling offer', {
    modules: [...featureModules, ...modules],
    parts: [assetPack(30, { LayoutType: ['Text', layout] })],
  });
const collect = 'PurchaseSuccessfulPopup.collectBtn';

test('the steps are sold in their order, a cancelled one stays, and the last one ends the offer', async () => {
  const { walk, wait, see, player, shownCoins } = await start();
  const before = player.coins;
  await walk([{ press: 'RollingOfferOption.buyBtn', index: 3 }]);
  await walk();
  await walk([{ press: 'RollingOfferOption.freeUnlocked', index: 2 }, collect]);
  const screen = await see(RollingOfferHorizontalScreen);
  player.setNextOutcome('store', 'cancel');
  await walk([{ press: 'RollingOfferOption.buyBtn', index: 3 }]);
  await wait(2000);
  expect(player.coins).toBe(before + 1_000_000);
  await walk([{ press: 'RollingOfferOption.buyBtn', index: 3 }, collect]);
  await wait(2000);
  expect({
    gain: player.coins - before,
    shown: shownCoins(),
    isClosed: screen.isDisposed,
    left: activeOffers(player),
  }).toEqual({ gain: 3_500_000, shown: player.coins, isClosed: true, left: [] });
});

test('the screen counts down to the end that the settings name, when that comes before the end of the offer', async () => {
  const timerTimestamp = Math.floor((Date.now() + 2 * HOUR) / SECOND);
  const { see } = await featureClient('Rolling offer', {
    modules: featureModules,
    parts: [assetPack(30, { TimerTimestamp: ['Object', { timerTimestamp }] })],
  });
  await see(RollingOfferHorizontalScreen, ({ nodes }) => nodes.timerText.text.startsWith('01:59:'));
});

test('a lobby opens the offer once, also when another page asks which offers run', async () => {
  const { walk, scope, wait } = await start();
  await walk(['RollingOfferHorizontalScreen.closeBtn']);
  await wait(1000);
  scope.resolve(IEventAggregator).sendMessage(new CheckActiveOfferEvent());
  await wait(2000);
  expect(scope.resolve(IBlockingActionQueue).currentCommand).toBeUndefined();
});

test('a press on a message opens the offer also when the lobby has told its news, and once', async () => {
  const { walk, scope, wait } = await start();
  await walk(['RollingOfferHorizontalScreen.closeBtn']);
  using _news = scope.resolve(BlockingActionQueue).holdNews();
  const press = () => scope.resolve(IRollingOfferInAppMessageActionHandler).handleAsync(undefined);
  await Promise.all([press(), press(), wait(2000)]);
  await walk(['RollingOfferHorizontalScreen.closeBtn']);
  await wait(2000);
  expect(scope.resolve(IBlockingActionQueue).currentCommand).toBeUndefined();
});

test('a press on a message while its package is on its way opens the offer as soon as that has arrived, once', async () => {
  const missing = new Set([RemoteAssetsType.RollingOffer]);
  const assets = (builder: ContainerBuilder) =>
    builder.register(IRemoteAssetsCommander, () => ({
      isDownloaded: (type) => !missing.has(type),
      isAvailable: async (type) => !missing.has(type),
      checkToPrioritizeDownloading() {},
    }));
  const { walk, scope, wait, hands } = await start('Horizontal', assets);
  await wait(2000);
  expect(await hands.sees('RollingOfferHorizontalScreen')).toBe(false);
  using _news = scope.resolve(BlockingActionQueue).holdNews(); // the lobby has told its news
  const pressed = scope.resolve(IRollingOfferInAppMessageActionHandler).handleAsync(undefined);
  await wait(2000);
  missing.clear();
  scope.resolve(IEventAggregator).sendMessage(new PackageGroupReady(RemoteAssetsType.RollingOffer));
  await walk(['RollingOfferHorizontalScreen.closeBtn']);
  await pressed;
  await wait(2000);
  expect(scope.resolve(IBlockingActionQueue).currentCommand).toBeUndefined();
});

test('a reopened offer goes on at the step where the player has left it', async () => {
  const { walk, scope, player, wait, press, see } = await start('Puzzle');
  const before = player.coins;
  await press((await see(RollingOfferPuzzleScreen)).nodes.buyBtn[0]!);
  await walk([collect, 'RollingOfferPuzzleScreen.closeBtn']);
  await wait(1000);
  scope
    .resolve(IEventAggregator)
    .sendMessage(new RollingOffer3ReopenRequestedMessage(activeOffers(player)[0]!.offerId));
  await press((await see(RollingOfferPuzzleScreen)).nodes.buyBtn[1]!);
  await walk([collect]);
  expect(player.coins).toBe(before + 750_000);
});

test('a player without a connection is told so at a free step, and can take it afterwards', async () => {
  const { walk, server, player, wait } = await start();
  const before = player.coins;
  const free = { press: 'RollingOfferOption.freeUnlocked', index: 0 } as const;
  server.faults.add({ kind: 'away', path: 'claim-free-step', times: 1 });
  await walk([free, 'GenericPopup.okBtn', free, collect]);
  await wait(500);
  expect(player.coins).toBeGreaterThan(before);
});

test('a free step that is pressed for too late pays nothing, and is not told as a gift', async () => {
  const { walk, player, see, hands } = await start();
  const before = player.coins;
  await see(RollingOfferHorizontalScreen, ({ options }) => options.length > 0);
  player.advanceClock(2 * DAY);
  await walk([{ press: 'RollingOfferOption.freeUnlocked', index: 0 }, 'GenericPopup.okBtn']);
  expect([await hands.sees('PurchaseSuccessfulPopup'), player.coins]).toEqual([false, before]);
});

test('a page that shows a step whose payment is completed meanwhile opens again at the next step', async () => {
  const { walk, scope, server, player, see, wait } = await start();
  const before = player.coins;
  await walk([{ press: 'RollingOfferOption.freeUnlocked', index: 0 }, collect]);
  using _news = scope.resolve(BlockingActionQueue).holdNews(); // the lobby has told its news
  player.setNextOutcome('store', 'pending');
  await walk([{ press: 'RollingOfferOption.buyBtn', index: 1 }, 'GenericPopup.okBtn']);
  await wait(1000);
  scope
    .resolve(IEventAggregator)
    .sendMessage(new RollingOffer3ReopenRequestedMessage(activeOffers(player)[0]!.offerId));
  await see(RollingOfferHorizontalScreen, ({ options }) => options[1]?.state === RollingOfferStates.Before);
  StandInStores.of(server).approvePending();
  await walk([collect]);
  await see(RollingOfferHorizontalScreen, ({ options }) => options[2]?.state === RollingOfferStates.Before);
  expect(player.coins).toBe(before + 750_000);
});
