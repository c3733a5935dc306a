import { expect, test, vi } from 'vitest';
import { ISlotStateListener } from '#app/stages/slot/ISlotStateListener';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { DAY } from '#core/dates';
import { AutoSpinEventsStart } from '#machines/framework/screen/spin/spinMessages';
import { intoMachine } from '#standin/features';
import { client, testClients } from '#test/clientRows';
import { featureClient } from '#test/features/featureClient';
import { RewardsPopupUiControl } from '../common/rewards/collecting/rewardControllers';
import { ZirirUvireBoardUiControl } from './board/ZirirUvireBoardUiControl';
import { ZirirUvireApi } from './data/ZirirUvireApi';
import { ZirirUvireProgressionPanelUiControl } from './panel/ZirirUvireProgressionPanelUiControl';
import { ZirirUvireModule } from './ZirirUvireModule';

const name = 'Safe heist';
testClients([
  client(
    ZirirUvireApi,
    {
      getProgressAsync: [[], { currentSafeId: 3, codeInfo: { digitProgress: 0 } }],
      getBoardAsync: [[3], { safeId: 3, bags: [{ id: 1 }, {}, {}, {}, {}, {}] }],
      pickAsync: [['guid'], { rewards: [{}], grandRewards: [{}, {}] }],
    },
    (player, server) => {
      server.features.show(player, server.features.find(name)!);
      player.spun(oneSpin);
    },
  ),
]);
const oneSpin = { machineId: 1, totalBet: 50, win: 0, isFree: false };

const start = () => featureClient(name, { modules: [new ZirirUvireModule()] });
const toBoard = [
  ...intoMachine,
  { see: 'ZirirUvireProgressionPanel' },
  { spins: 1 },
  'ZirirUvireWalkthrough.okBtn',
  { see: 'ZirirUvireBoard' },
] as const;

test('its way pays the bag and the whole map once', async () => {
  const { walk, wait, player, shownCoins } = await start();
  const before = player.coins;
  await walk();
  await wait(2000);
  expect(player.coins).toBeGreaterThanOrEqual(before + 1_010_000);
  expect(shownCoins()).toBe(player.coins);
});

test('the bag under the finger holds what was won, also after a lost answer, and the secret safe can be bought and robbed', async () => {
  const { walk, see, wait, player, shownCoins, server, takeErrors } = await start();
  player.setNextOutcome('safeHeist', 2, 3);
  await walk(toBoard);
  const before = player.coins;
  const { rewardTexts } = (await see(ZirirUvireBoardUiControl)).nodes;
  server.faults.add({ kind: 'cut', path: 'pick', times: 1 });
  await walk(['ZirirUvireBoard.bagBtns[0]', { see: 'ZirirUvireBoardCompletePopup' }]);
  const won = player.coins - before - 1_000_000;
  expect(rewardTexts[0]!.text).toBe(`${won / 1000}K`);
  await walk([
    'ZirirUvireBoardCompletePopup.collectBtn',
    'RewardsPopup.collectBtn',
    'ExtraBoardUncoveredPopup.okBtn',
    'ExtraBoardBuyPopup.buyBtn',
    'PurchaseSuccessfulPopup.collectBtn',
    'ZirirUvireBoard.bagBtns[4]',
    'ZirirUvireBoardCompletePopup.collectBtn',
  ]);
  await wait(3000);
  takeErrors();
  expect(player.coins).toBeGreaterThanOrEqual(before + won + 1_050_000);
  expect(shownCoins()).toBe(player.coins);
});

test('the secret safe that is paid for while no answer comes is robbed from the map, without another charge', async () => {
  const { walk, wait, server } = await start();
  await walk(toBoard);
  await walk([
    'ZirirUvireBoard.bagBtns[0]',
    'ZirirUvireBoardCompletePopup.collectBtn',
    'RewardsPopup.collectBtn',
    'ExtraBoardUncoveredPopup.okBtn',
  ]);
  server.faults.add({ kind: 'cut', path: 'transaction/update', times: 3 });
  await walk(['ExtraBoardBuyPopup.buyBtn', 'GenericPopup.okBtn']);
  await wait(20_000);
  await walk(['PurchaseSuccessfulPopup.collectBtn', 'ZirirUvireMap.safeButtons[3]', { see: 'ZirirUvireBoard' }]);
});

test('a taken bag is opened before the back key leads out', async () => {
  const { walk, see } = await start();
  await walk(toBoard);
  const board = await see(ZirirUvireBoardUiControl);
  await walk(['ZirirUvireBoard.bagBtns[0]']);
  board.onNavigateBack();
  await walk(['ZirirUvireBoardCompletePopup.collectBtn', 'RewardsPopup.collectBtn', 'ExtraBoardUncoveredPopup.okBtn']);
});

test('a bag whose answers were lost is told when the map opens again', async () => {
  const { walk, wait, player, shownCoins, server, takeErrors } = await start();
  await walk(toBoard);
  const before = player.coins;
  server.faults.add({ kind: 'cut', path: '/pick', times: 2 });
  await walk(['ZirirUvireBoard.bagBtns[0]', 'GenericPopup.okBtn', 'ZirirUvireMap.closeBtn']);
  takeErrors();
  await walk(['ZirirUvireProgressionPanel.offerBtn', 'RewardsPopup.collectBtn', 'RewardsPopup.collectBtn']);
  await wait(2000);
  expect(player.coins).toBeGreaterThanOrEqual(before + 1_010_000);
  expect(shownCoins()).toBe(player.coins);
});

test('a bag whose answer did not come is told before the bag of the next safe is opened', async () => {
  const { walk, wait, player, shownCoins, server, takeErrors } = await start();
  await walk(toBoard);
  server.faults.add({ kind: 'cut', path: '/pick' });
  await walk(['ZirirUvireBoard.bagBtns[0]', 'GenericPopup.okBtn', 'ZirirUvireMap.closeBtn']);
  await walk(['ZirirUvireProgressionPanel.offerBtn']);
  await walk(['ExtraBoardBuyPopup.buyBtn', 'PurchaseSuccessfulPopup.collectBtn', { see: 'ZirirUvireBoard' }]);
  server.faults.clear();
  takeErrors();
  const before = player.coins;
  await walk(['ZirirUvireBoard.bagBtns[4]', 'RewardsPopup.collectBtn', 'RewardsPopup.collectBtn']);
  await walk(['ZirirUvireBoardCompletePopup.collectBtn']);
  await wait(3000);
  expect(player.coins).toBeGreaterThan(before);
  expect(shownCoins()).toBe(player.coins);
});

test('the lobby tells of a grand prize after a restart at the bag that won it', async () => {
  const { walk, game, server, storage, player } = await start();
  await walk([...toBoard, 'ZirirUvireBoard.bagBtns[0]', { see: 'ZirirUvireBoardCompletePopup' }]);
  game.dispose();
  const next = await featureClient(undefined, { modules: [new ZirirUvireModule()], server, storage });
  await next.walk(['RewardsPopup.collectBtn']);
  await next.see(RewardsPopupUiControl, ({ nodes }) => nodes.titleText.text === 'The whole town!');
  expect(next.shownCoins()).toBe(player.coins);
});

test('the tip beside the reels answers a press on its button by coming anew', async () => {
  const { walk, see, wait } = await start();
  await walk([...intoMachine, { see: 'ZirirUvireProgressionPanel' }]);
  const { tipText } = (await see(ZirirUvireProgressionPanelUiControl)).nodes;
  const opacityAfter = async (time: number) => {
    await wait(time);
    return (tipText.transformModel.worldColor >>> 24) / 255;
  };
  const before = await opacityAfter(1000);
  await walk(['ZirirUvireProgressionPanel.infoBtn']);
  const pressed = await opacityAfter(50);
  expect({ before, isFaint: pressed < 0.9, after: await opacityAfter(1000) }).toEqual({
    before: 1,
    isFaint: true,
    after: 1,
  });
});

test('automatic spins that crack the code open no map at their end, and the panel leads to the safe', async () => {
  const { walk, scope, until, wait, hands } = await start();
  await walk([...intoMachine, { see: 'ZirirUvireProgressionPanel' }]);
  scope.resolve(IEventAggregator).sendMessage(new AutoSpinEventsStart(2));
  const state = scope.resolve(ISlotStateListener);
  await until(() => !state.isEmpty);
  await until(() => state.isEmpty);
  await wait(4000);
  expect(await hands.sees('ZirirUvireMap')).toBe(false);
  await walk(['ZirirUvireProgressionPanel.robBtn', 'ZirirUvireWalkthrough.okBtn', { see: 'ZirirUvireBoard' }]);
});

test('whoever stays until the next map finds its code beside the reels, and not the old one', async () => {
  const { walk, see } = await start();
  await walk([...intoMachine, { see: 'ZirirUvireProgressionPanel' }, 'TopPanel.leftBtn', { stage: 'LobbyStage' }]);
  vi.setSystemTime(Date.now() + 4 * DAY);
  await walk(intoMachine);
  const { digitTexts } = (await see(ZirirUvireProgressionPanelUiControl)).nodes;
  expect(digitTexts.map(({ text }) => text)).toEqual(['*', '*', '*', '*']);
});
