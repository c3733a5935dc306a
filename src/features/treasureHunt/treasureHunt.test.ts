import { expect, test, vi } from 'vitest';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { HOUR } from '#core/dates';
import { barPositions } from '#framework/api/boardGames/BarAccumulationApi.standin';
import { picksOf } from '#framework/api/extraPicks/ExtraPickApi.standin';
import { FeatureType } from '#framework/enums/FeatureType';
import { PurchasePopupResult } from '#framework/enums/PurchasePopupResult';
import { intoMachine } from '#standin/features';
import { client, testClients } from '#test/clientRows';
import { featureClient } from '#test/features/featureClient';
import { panelClient } from '#test/features/panelClient';
import { GamesWidgetUiControl } from '../common/sidebar/games/gamesWidgetControls';
import { TreasureHuntMainUiControl } from './board/treasureHuntControls';
import { TreasureHuntMiniGameUiControl } from './board/TreasureHuntMiniGameUiControl';
import { TreasureHuntProgressPanelUiControl } from './panel/TreasureHuntProgressPanelUiControl';
import { BuyTreasureHuntExtraWheelsResult } from './payment/BuyTreasureHuntExtraWheelsResult';
import { GuardianGameApi, TreasureHuntApi, TreasureHuntGameType } from './TreasureHuntApi';
import { hunt, huntRest } from './TreasureHuntApi.standin';
import { TreasureHuntModule } from './TreasureHuntModule';
import { TreasureHuntPaymentPageReferrer, TreasureHuntSubStageClosedEvent } from './treasureHuntServices';

testClients([
  client(TreasureHuntApi, { getGameInfoAsync: [[1], { boardName: 'Island' }], spinAsync: [[1, 'a'], {}] }),
  client(
    GuardianGameApi,
    { getShotInfoAsync: [[1, 'a'], { isDefeated: true, damage: 1 }] },
    (player) => void Object.assign(player.state(hunt), { gameType: TreasureHuntGameType.Boss, health: 1 }),
  ),
]);

const start = async (timeToNextHunt = 0) => {
  const client = await panelClient({
    feature: FeatureType.TreasureHunt,
    bar: 'TreasureHunt',
    modules: [new TreasureHuntModule()],
    show: (player) => {
      player.state(barPositions).TreasureHunt = 99;
      player.state(huntRest).nextHuntAt = player.now + timeToNextHunt;
    },
  });
  return { ...client, panel: await client.see(TreasureHuntProgressPanelUiControl) };
};

test('a bar that is full at the cap of wheels stays full, and the board opens after the animations', async () => {
  const { panel, player, walk, until, boards } = await start();
  picksOf(player, 'TreasureHunt').free = 18;
  await walk([{ spins: 1 }]);
  await until(() => panel.nodes.barCompleted.isInState('Completed'));
  expect(boards).toEqual([]);
  await until(() => boards.length === 1);
  expect({ wheels: panel.nodes.picksText.text, bar: panel.nodes.progressBar.numeric.value }).toEqual({
    wheels: '20',
    bar: 1,
  });
});

test('between two hunts a full bar opens nothing', async () => {
  const { panel, walk, until, wait, boards } = await start(HOUR);
  await walk([{ spins: 1 }]);
  await until(() => panel.nodes.barCompleted.isInState('Completed'));
  await wait(5000);
  expect(boards).toEqual([]);
});

test('a game that cannot be read when its screen has closed empties the panel, and its widget stands in for it', async () => {
  const { panel, server, scope, see, until, takeErrors } = await start();
  const widget = await see(GamesWidgetUiControl);
  await until(() => widget.nodes.widgetStates.isInState('Hide'));
  server.faults.add({ kind: 'error', path: '/info', times: 9 });
  scope.resolve(IEventAggregator).sendMessage(new TreasureHuntSubStageClosedEvent());
  await until(() => panel.nodes.picksText.text === '');
  const { goPlayBtn, infoBtn, extraPickBtn } = panel.nodes;
  expect([goPlayBtn, infoBtn, extraPickBtn].map(({ disabled }) => disabled)).toEqual([true, true, true]);
  await until(() => widget.nodes.widgetStates.isInState('Active'));
  expect(takeErrors()).toHaveLength(1);
});

const { Jumping, Boss } = TreasureHuntGameType;
const wedgeWithoutPrize = 1;
const spin = 'TreasureHuntMain.spinBtn';
const play = 'TreasureHuntProgressPanel.goPlayBtn';

async function open(state: Partial<ReturnType<typeof hunt.create>>, wheels = 10) {
  const game = await featureClient('Treasure hunt', { modules: [new TreasureHuntModule()] });
  const { player, shownCoins, walk, see } = game;
  picksOf(player, 'TreasureHunt').free = wheels;
  Object.assign(player.state(hunt), state);
  const before = player.coins;
  const won = () => ({ booked: player.coins - before, shown: shownCoins() - before });
  await walk([...intoMachine, play, { see: 'TreasureHuntMain' }]);
  return { ...game, won, picks: picksOf(player, 'TreasureHunt'), screen: await see(TreasureHuntMainUiControl) };
}

test('the last spot pays and leads to the guardian, whose defeat pays the raised treasure and leads on', async () => {
  const { walk, wait, won, player } = await open({});
  vi.spyOn(player.random, 'next').mockReturnValue(wedgeWithoutPrize);
  await walk([spin, { see: 'TreasureHuntMiniGame' }, spin, 'RewardsPopup.collectBtn', 'GuardianDefeatedPopup.okBtn']);
  await wait(5000);
  expect(won()).toEqual({ booked: 400_000, shown: 400_000 });
  expect(player.state(hunt)).toMatchObject({ gameType: Jumping, board: 1, position: 0, health: 20, raised: 0 });
});

test('after the last guardian his memorial stands, until the next hunt begins in front of it', async () => {
  const { walk, wait, until, screen, player, picks, see } = await open({ gameType: Boss, board: 2, health: 1 });
  vi.spyOn(player.random, 'next').mockReturnValue(wedgeWithoutPrize);
  await walk([spin, 'RewardsPopup.collectBtn', 'GuardianDefeatedPopup.okBtn']);
  const isMemorial = ({ nodes }: TreasureHuntMiniGameUiControl) => nodes.memorial.isInState('Show');
  expect((await see(TreasureHuntMiniGameUiControl, isMemorial)).nodes.nextHuntText.text).toContain('59m');
  await until(() => !screen.nodes.closeBtn.disabled);
  expect([screen.nodes.spinBtn.disabled, picks.free]).toEqual([true, 9]);
  player.state(huntRest).nextHuntAt = player.now + 10_000;
  await walk(['TreasureHuntMain.closeBtn', play, { see: 'TreasureHuntMain' }]);
  await wait(10_000);
  await walk([spin]);
  await until(() => player.state(hunt).position > 0);
});

test('a spot raises the prize of the guardian', async () => {
  const { walk, wait, player, screen, picks } = await open({ position: 6, raised: 0 });
  vi.spyOn(player.random, 'nextInRange').mockReturnValue(1);
  await walk([spin]);
  await wait(6000);
  expect([player.state(hunt).position, player.state(hunt).raised, picks.free]).toEqual([7, 10, 9]);
  expect(screen.isDisposed).toBe(false);
  await walk([spin]);
});

test.each([
  { name: 'a jump', state: { position: 18 }, path: '/spin', prize: 100_000 },
  { name: 'a shot', state: { gameType: Boss, health: 1, raised: 0 }, path: '/shot', prize: 250_000 },
])('$name whose answers were lost is told at the next visit, and paid once', async ({ state, path, prize }) => {
  const { walk, wait, server, won, picks, takeErrors } = await open(state);
  server.faults.add({ kind: 'cut', path, times: 2 });
  await walk([spin, 'GenericPopup.okBtn', play, { see: 'TreasureHuntMain' }, 'RewardsPopup.collectBtn']);
  await wait(3000);
  takeErrors();
  expect(picks.free).toBe(9);
  expect(won()).toEqual({ booked: prize, shown: prize });
});

test.each([
  { name: 'a last jump', state: { position: 18 }, draw: 1, prize: 100_000 },
  { name: 'a jump', state: { position: 2 }, draw: 1, prize: 7500 },
  { name: 'a shot', state: { gameType: Boss, health: 20 }, draw: 1, prize: 10_000 },
])('whoever closes the hunt during $name is told of its prize', async ({ state, draw, prize }) => {
  const { walk, wait, won, screen, player } = await open(state);
  vi.spyOn(player.random, 'nextInRange').mockReturnValue(draw);
  vi.spyOn(player.random, 'next').mockReturnValue(0);
  await walk([spin]);
  screen.dismiss();
  await wait(5000);
  await walk([play, 'RewardsPopup.collectBtn']);
  await wait(1000);
  expect(won()).toEqual({ booked: prize, shown: prize });
});

test('the next shot comes by itself, unless the player touches the screen', async () => {
  const { walk, wait, until, see, picks, player } = await open({ gameType: Boss, health: 20 });
  vi.spyOn(player.random, 'next').mockReturnValue(wedgeWithoutPrize);
  const { autoSpin } = (await see(TreasureHuntMiniGameUiControl)).nodes;
  await walk([spin, 'TreasureHuntMain.stopBtn']);
  await until(() => autoSpin.isInState('On'));
  await walk(['TreasureHuntMiniGame.screenBtn']);
  await wait(12_000);
  expect(picks.free).toBe(9);
  await walk([spin]);
  await until(() => autoSpin.isInState('On'));
  await until(() => picks.free === 7);
});

test('after the last wheel the player buys more on a page of its own, and goes on', async () => {
  const { walk, wait, picks, screen } = await open({ position: 0 }, 0);
  await walk(['TreasureHuntIntroductionPopup.okBtn', 'TreasureHuntTutorial.closeBtn']);
  await walk([spin, 'TreasureHuntOutOfWheelsPopup.yesBtn']);
  await walk(['TreasureHuntExtraWheelsBuyPopup.buyBtns', 'PurchaseSuccessfulPopup.collectBtn']);
  await wait(1000);
  expect([picks, screen.nodes.wheelsText.text]).toEqual([{ free: 0, paid: 5 }, '4']);
});

test('the panel explains itself until the next touch, and sells wheels too', async () => {
  const { player, walk, see, until, game } = await featureClient('Treasure hunt', {
    modules: [new TreasureHuntModule()],
  });
  await walk([...intoMachine, 'TreasureHuntProgressPanel.infoBtn']);
  const panel = await see(TreasureHuntProgressPanelUiControl);
  await until(() => panel.nodes.tooltips.isInState('Info'));
  game.platform.touchPanel.doDown({ x: 500, y: 20 });
  game.platform.touchPanel.doUp({ x: 500, y: 20 });
  expect(panel.nodes.tooltips.isInState('Progress')).toBe(true);
  // A second press opens no second page.
  for (const _press of ['first', 'second']) panel.btnShowOfferClicked.emit();
  await walk(['TreasureHuntExtraWheelsBuyPopup.buyBtns', 'PurchaseSuccessfulPopup.collectBtn']);
  await until(() => picksOf(player, 'TreasureHunt').paid === 5);
  await walk(['TreasureHuntProgressPanel.infoBtn']);
});

const { Purchased, UserCanceled, Undefined, Error: Failed } = PurchasePopupResult;
test.each([
  { status: UserCanceled, purchase: undefined, result: [UserCanceled, 0] },
  { status: Purchased, purchase: undefined, result: [Undefined, 0] },
  { status: Purchased, purchase: {}, result: [Failed, 0] },
  { status: Purchased, purchase: { newExtraPicks: { pickAmount: 10, gameType: '' } }, result: [Purchased, 10] },
])('a page closed as $status with $purchase gives $result', ({ status, purchase, result }) => {
  const referrer = TreasureHuntPaymentPageReferrer.OutOfWheelsPopup;
  const answer = BuyTreasureHuntExtraWheelsResult.of(status, referrer, purchase as { newExtraPicks?: any });
  expect([answer.status, answer.extraWheelsAmount, answer.referrer]).toEqual([...result, referrer]);
});
