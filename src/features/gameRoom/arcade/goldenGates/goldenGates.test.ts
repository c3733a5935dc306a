import { expect, test } from 'vitest';
import { client, testClients } from '#test/clientRows';
import { featureClient } from '#test/features/featureClient';
import { tokensOf } from '../../gameRoom.standin';
import { GameRoomModule } from '../../GameRoomModule';
import { GoldenGatesApi } from './GoldenGatesApi';

testClients([
  client(GoldenGatesApi, {
    previewAsync: [[], { gameInProgress: false, bets: [5, 10, 20, 50], playerPosition: { boardId: 1, position: 0 } }],
    playGameAsync: [[10, 'first'], { rollCount: 1, isFinished: false }],
  }),
]);

const start = () => featureClient('Golden Gates', { modules: [new GameRoomModule()] });

test('a game that was left is played to its end, which pays once; the next one takes its bet', async () => {
  const { walk, wait, shownCoins, player } = await start();
  const before = { coins: player.coins, tokens: tokensOf(player) };
  await walk();
  await wait(6000);
  expect({ won: player.coins - before.coins, tokens: tokensOf(player) - before.tokens, shown: shownCoins() }).toEqual({
    won: 20_000 + 8000 * 10,
    tokens: -20,
    shown: player.coins,
  });
});
