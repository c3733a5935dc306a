import { expect, test } from 'vitest';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { HOUR } from '#core/dates';
import { FeatureType } from '#framework/enums/FeatureType';
import { client, testClients } from '#test/clientRows';
import { panelClient } from '#test/features/panelClient';
import { BombStrikeApi } from './BombStrikeApi';
import { bombs } from './BombStrikeApi.standin';
import { CartavelStrikeModule } from './CartavelStrikeModule';
import {
  AmountOfBombsUpdatedEvent,
  CartavelStrikeSubStageCompletedEvent,
  UserBoughtBoostersEvent,
} from './cartavelStrikeServices';
import { CartavelStrikeProgressionPanelUiControl } from './panel/CartavelStrikeProgressionPanelUiControl';

testClients(
  [
    client(BombStrikeApi, {
      getInventoryAsync: [[], { regularBombs: 8, bombCapacity: 20 }],
      getBetRangesAsync: [[], [{ minBet: -1, packages: [5] }, {}, {}, {}]],
    }),
  ],
  new CartavelStrikeModule(),
);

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
  send(new UserBoughtBoostersEvent(1));
  await until(() => panel.nodes.timer.isInState('Hours') && panel.nodes.hoursText.text === '01');
  expect(panel.nodes.doubleBombTooltip.isInState('Show')).toBe(true);
});
