import { expect, test } from 'vitest';
import { IOverlayController } from '#app/ui/overlay/IOverlayController';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { HOUR } from '#core/dates';
import { putWidgetFirst } from '#framework/api/sidebar/SidebarWidgetsApi.standin';
import { FeatureType } from '#framework/enums/FeatureType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { endTutorial, repeatTutorial } from '#framework/services/tutorials/TutorialsApi.standin';
import { ScreenReader } from '#shell/uitest/ScreenReader';
import { intoMachine } from '#standin/features';
import { client, testClients } from '#test/clientRows';
import { featureClient } from '#test/features/featureClient';
import { panelClient } from '#test/features/panelClient';
import {
  CartavelStrikeBoardCommonUiControl,
  CartavelStrikeMegaBombBoosterUiControl,
  CartavelStrikeShipUiControl,
} from './board/strikeControls';
import { BombStrikeApi } from './BombStrikeApi';
import { bombs, fleetOf, strikes } from './BombStrikeApi.standin';
import {
  AmountOfBombsUpdatedEvent,
  CartavelStrikeSubStageCompletedEvent,
  UserBoughtBoostersEvent,
} from './cartavelStrikeMessages';
import { CartavelStrikeModule } from './CartavelStrikeModule';
import { StrikeLesson, strikeTutorial } from './CartavelStrikeWalkthroughController';
import { CartavelStrikeProgressionPanelUiControl } from './panel/CartavelStrikeProgressionPanelUiControl';

testClients([
  client(BombStrikeApi, {
    getInventoryAsync: [[], { regularBombs: 8, bombCapacity: 20 }],
    getBetRangesAsync: [[], [{ minBet: -1, packages: [5] }, {}, {}, {}]],
    getBoardAsync: [[], { boardId: 1, targetsToDestroy: 3, targets: [{ id: 1, health: 2 }, {}, {}, {}, {}, {}] }],
    setBombMultiplierAsync: [[2], { accepted: true }],
    strikeAsync: [[1, false, 'a'], { shots: [{ targetId: 1, health: 0, isDefeated: true }] }],
    freezeAsync: [['a'], { freezes: 0 }],
  }),
]);

const start = async () => {
  const client = await panelClient({ feature: FeatureType.CartavelStrike, modules: [new CartavelStrikeModule()] });
  const panel = await client.see(CartavelStrikeProgressionPanelUiControl);
  const send = (message: object) => client.scope.resolve(IEventAggregator).sendMessage(message);
  return { ...client, panel, send };
};

test('the last bomb opens the board once, also when the player leaves it without a strike', async () => {
  const { panel, player, send, until, wait, boards } = await start();
  expect({ bombs: panel.nodes.bombsText.text, bar: panel.nodes.progressBar.numeric.value }).toEqual({
    bombs: '8/20',
    bar: 0.4,
  });
  player.state(bombs).regularBombs = 20;
  send(Object.assign(new AmountOfBombsUpdatedEvent(), { regularBombs: 20, bombCapacity: 20, regularBombsAdded: 12 }));
  await until(() => boards.length === 1);
  send(new CartavelStrikeSubStageCompletedEvent());
  await wait(3000);
  expect({ boards: boards.length, bombs: panel.nodes.bombsText.text }).toEqual({ boards: 1, bombs: '20/20' });
});

test('bought double bombs show their time', async () => {
  const { panel, player, send, until } = await start();
  expect(panel.nodes.timer.isInState('Hide')).toBe(true);
  player.state(bombs).doubleBombsUntil = player.now + 2 * HOUR;
  send(new UserBoughtBoostersEvent(0, 0, 1));
  await until(() => panel.nodes.timer.isInState('Hours') && panel.nodes.hoursText.text === '01');
  expect(panel.nodes.doubleBombTooltip.isInState('Show')).toBe(true);
});

const modules = [new CartavelStrikeModule()];

test('two presses on the panel open one page with bombs', async () => {
  const { walk, see } = await featureClient('Cartavel Strike', { modules });
  await walk(intoMachine);
  const panel = await see(CartavelStrikeProgressionPanelUiControl);
  for (const _press of ['first', 'second']) panel.btnShowOfferClicked.emit();
  await walk(['CartavelStrikeExtraBombsPopup.closeBtn', 'CartavelStrikeProgressionPanel.infoBtn']);
});

test('who has been greeted is told to wait until the map shows', async () => {
  const { walk, wait, scope, server } = await featureClient('Cartavel Strike', { modules });
  await walk([...intoMachine, 'CartavelStrikeProgressionPanel.goToBoardBtn', { see: 'StrikeWelcomePopup' }]);
  server.faults.add({ kind: 'late', delay: 2000 });
  await walk(['StrikeWelcomePopup.startBtn']);
  await wait(1500);
  expect(scope.resolve(IOverlayController).fade).toBeGreaterThan(0);
  await walk([{ see: 'StrikeMap' }]);
});

const shoot = (index: number) => ({ press: 'CartavelStrikeShip.shipBtn', index }) as const;
const openBoard = [...intoMachine, 'CartavelStrikeProgressionPanel.goToBoardBtn'] as const;

test('the way leads over map and board to its prize, which is paid once', async () => {
  const { walk, player, wait, shownCoins } = await featureClient('Cartavel Strike', { modules });
  const before = player.coins;
  await walk();
  await wait(2000);
  expect({ booked: player.coins - before, shown: shownCoins() - before }).toEqual({ booked: 100_000, shown: 100_000 });
});

/** The board of a player who knows the game. */
async function onBoard(state: Partial<ReturnType<typeof strikes.create>>, regularBombs = 8) {
  const game = await featureClient('Cartavel Strike', { modules });
  const { player, shownCoins, walk, see } = game;
  endTutorial(player, strikeTutorial);
  Object.assign(player.state(strikes), state);
  player.state(bombs).regularBombs = regularBombs;
  const before = player.coins;
  const won = () => ({ booked: player.coins - before, shown: shownCoins() - before });
  await walk([...openBoard, { see: 'CartavelStrikeBoardCommon' }]);
  const { nodes } = await see(CartavelStrikeBoardCommonUiControl);
  return { ...game, won, nodes };
}

test('a shot drops as many bombs as the player can, and the ship takes what it needs', async () => {
  const { walk, until, nodes, player } = await onBoard({ multiplier: 1, megaBombs: 0 }, 5);
  expect(player.state(strikes)).toMatchObject({ multiplier: 5 });
  await walk([shoot(2)]);
  await until(() => nodes.bombsText.text === '2/20' && nodes.sunkText.text === '1/3');
  await walk([shoot(0)]);
  await until(() => nodes.bombsText.text === '0/20');
  expect(player.state(strikes)).toMatchObject({ multiplier: 2 });
  await walk([
    'StrikeOutOfBombsPopup.buyBtn',
    'CartavelStrikeExtraBombsPopup.buyBtns',
    'PurchaseSuccessfulPopup.collectBtn',
  ]);
  await until(() => nodes.bombsText.text === '10/20');
});

const play = 'CartavelStrikeProgressionPanel.goToBoardBtn';
test('a shot whose answers were cut off sinks one ship, and its prize is told at the next visit', async () => {
  const ships = [0, 0, 3, 2, 3, 1].map((health) => ({ health, repairedAt: 0 }));
  const { walk, wait, won, server, player, takeErrors } = await onBoard({ ships });
  server.faults.add({ kind: 'cut', path: 'strike/strike', times: 2 });
  await walk([shoot(3), 'GenericPopup.okBtn', play, 'RewardsPopup.collectBtn']);
  await wait(3000);
  takeErrors();
  expect([player.state(bombs).regularBombs, player.state(strikes).board, won()]).toEqual([
    7,
    1,
    { booked: 100_000, shown: 100_000 },
  ]);
});

test('after his last mega bomb a player is offered more, once in a session', async () => {
  const { walk, wait, until, player } = await onBoard({ board: 1, ships: fleetOf(1), megaBombs: 1 });
  const drop = ['CartavelStrikeMegaBombBooster.boosterBtn', 'CartavelStrikeMegaBombBooster.activateBtn'] as const;
  await walk([...drop, shoot(0), 'CartavelStrikeBoosterPurchasePopup.buyBtns', 'PurchaseSuccessfulPopup.collectBtn']);
  await until(() => player.state(strikes).megaBombs === 1);
  await wait(2000);
  player.state(strikes).ships = fleetOf(1);
  await walk([...drop, shoot(0)]);
  await wait(6000);
  await walk(['CartavelStrikeBoardCommon.closeBtn']);
  expect(player.state(strikes).megaBombs).toBe(0);
});

test('the lesson of the mega bomb ends with its button, and the player keeps the bomb', async () => {
  const { walk, see, until, player } = await featureClient('Cartavel Strike', { modules });
  repeatTutorial(player, strikeTutorial, StrikeLesson.SeveralBombs);
  await walk([...openBoard, { see: 'CartavelStrikeBoardCommon' }]);
  const { hint } = (await see(CartavelStrikeBoardCommonUiControl)).nodes;
  await until(() => hint.isInState('MegaBomb'));
  const use = ['CartavelStrikeMegaBombBooster.boosterBtn', 'CartavelStrikeMegaBombBooster.activateBtn'] as const;
  await walk(use);
  expect([hint.isInState('Hide'), player.state(strikes).megaBombs]).toEqual([true, 1]);
  await walk(use);
  expect(hint.isInState('Aim')).toBe(true);
});

test('whoever closes the board while the bomb falls is told of the prize', async () => {
  const ships = [0, 0, 3, 2, 3, 1].map((health) => ({ health, repairedAt: 0 }));
  const { walk, wait, won } = await onBoard({ ships });
  await walk([shoot(3), 'CartavelStrikeBoardCommon.closeBtn']);
  await wait(5000);
  await walk([play, 'RewardsPopup.collectBtn']);
  await wait(1000);
  expect(won()).toEqual({ booked: 100_000, shown: 100_000 });
});

test('double bombs that are bought on the board open no second board behind it', async () => {
  const { walk, hands } = await onBoard({ megaBombs: 0 }, 20);
  await walk(['CartavelStrikeMegaBombBooster.boosterBtn', 'CartavelStrikeMegaBombBooster.activateBtn']);
  await walk(['CartavelStrikeBoosterPurchasePopup.buyBtns', 'PurchaseSuccessfulPopup.collectBtn']);
  await walk(['CartavelStrikeBoardCommon.closeBtn', { see: 'CartavelStrikeProgressionPanel' }]);
  expect(await hands.sees('CartavelStrikeBoardCommon')).toBe(false);
});

test('double bombs that are bought beside the machine lead to the board, if there are bombs enough', async () => {
  const { walk, player } = await featureClient('Cartavel Strike', { modules });
  endTutorial(player, strikeTutorial);
  player.state(bombs).regularBombs = 20;
  await walk([...intoMachine, 'CartavelStrikeProgressionPanel.doubleBombBtn']);
  await walk(['CartavelStrikeBoosterPurchasePopup.buyBtns', 'PurchaseSuccessfulPopup.collectBtn']);
  await walk([{ see: 'CartavelStrikeBoardCommon' }]);
});

test('a damaged ship is whole again after half an hour, and a freeze holds that up for an hour', async () => {
  const { walk, see, until, player } = await onBoard({}, 1);
  await walk([shoot(0)]);
  const ship = await see(CartavelStrikeShipUiControl, ({ nodes }) => nodes.healthText.text === '1/2');
  await walk(['CartavelStrikeTimerFreezeBooster.boosterBtn', 'CartavelStrikeTimerFreezeBooster.activateBtn']);
  await until(() => ship.nodes.timerText.text.startsWith('01:29'));
  expect(player.state(strikes).ships[0]!.repairedAt - player.now).toBeGreaterThan(HOUR);
});

test('a tap beside the hint of a booster closes it', async () => {
  const { walk, until, see, game } = await onBoard({});
  await walk(['CartavelStrikeMegaBombBooster.boosterBtn']);
  const { nodes } = await see(CartavelStrikeMegaBombBoosterUiControl, ({ nodes: { toaster } }) =>
    toaster.isInState('Show'),
  );
  const { x, y } = (await see(CartavelStrikeShipUiControl)).rootNode.getWorldCenterPosition();
  const { touchPanel } = game.platform;
  touchPanel.doDown({ x, y });
  touchPanel.doUp({ x, y });
  await until(() => nodes.toaster.isInState('Hide'));
});

test('a spin brings bombs to panel and widget, and a held ship takes several of them', async () => {
  const { walk, see, until, wait, player, game, scope } = await featureClient('Cartavel Strike', { modules });
  endTutorial(player, strikeTutorial);
  player.state(strikes).multiplier = 1;
  putWidgetFirst(player, SidebarWidgetType.Cartavel);
  await walk([...intoMachine, { see: 'CartavelStrikeWidget' }, { spins: 4 }]);
  const { nodes } = await see(CartavelStrikeProgressionPanelUiControl);
  await until(() => nodes.bombsText.text === '19/20');
  await walk(['CartavelStrikeWidget.widgetBtn', 'ProgressWidgetToaster.playBtn', { see: 'CartavelStrikeShip' }]);
  await wait(1000);
  const answer = scope.create(ScreenReader).pointOf('CartavelStrikeShip', 'shipBtn', { index: 2 });
  if ('why' in answer) throw new Error(answer.why);
  game.platform.touchPanel.doDown(answer.value);
  await wait(700);
  game.platform.touchPanel.doUp(answer.value);
  await walk(['CartavelStrikeMultiStrikePanel.multiplierBtns[2]']);
  await until(() => player.state(bombs).regularBombs === 16);
});
