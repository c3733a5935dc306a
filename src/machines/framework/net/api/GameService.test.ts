import { expect, test, vi } from 'vitest';
import { AppGlobals } from '#app/stages/AppGlobals';
import type { ILifetimeScope } from '#core/di/ILifetimeScope';
import { ExternalApi } from '#core/host/ExternalApi';
import { BonusGameApi } from '#framework/api/externalBonusGames/BonusGameApi';
import { grantBonusGame } from '#framework/api/externalBonusGames/BonusGameApi.standin';
import { ApiRequestCheat } from '#framework/enums/ApiRequestCheat';
import { IGameSession } from '#framework/services/session/IGameSession';
import { testAddresses } from '#test/addressRows';
import { client, testClients } from '#test/clientRows';
import { headlessClient } from '#test/headlessClient';
import { MachineScope } from '../../core/game/MachineScope';
import { BonusGameService } from './BonusGameService';
import { BonusAction, BonusLevelResponse, BonusPrizeMessagesResponse, PositionValue } from './bonusRecords';
import { ScatterResponseDto, SpinResponseDto } from './gameRecords';
import { GameService } from './GameService';
import { MaasMachineApi } from './MaasMachineApi';
import { MaasSpinResponseDto } from './maasRecords';
import { MachineGameApi } from './MachineGameApi';

const apiOf = (scope: ILifetimeScope) => scope.create(MachineGameApi);
const spin = { linesCount: 5, betId: 2, betMultiplierId: 0, cheat: 'NoCheat', cheatValue: undefined, requestGUID: 'a' };
const spinText = '{"linesCount":5,"betId":2,"betMultiplierId":0,"cheat":"NoCheat","requestGUID":"a"}';
const pick = { action: 'MiniGameWin', cheat: 'NoCheat', choice: 2 };
const extended = { requestVideoslot: spin, videoslotGameRequestData: { zone: 1 } };

// prettier-ignore
testAddresses([
  ['POST game-service/vezav/7/startGame {}', (scope) => apiOf(scope).startGameAsync(7)],
  ['GET game-service/vezav/7/state', (scope) => apiOf(scope).stateAsync(7)],
  [`POST game-service/vezav/7/spin ${spinText}`, (scope) => apiOf(scope).spinAsync(SpinResponseDto, 7, spin)],
  [`POST game-service/vezav/7/extendedSpin {"requestVideoslot":${spinText},"videoslotGameRequestData":{"zone":1}}`, (scope) => apiOf(scope).extendedSpinAsync(SpinResponseDto, 7, extended)],
  [`POST game-service/vezav/7/bonus ${JSON.stringify(pick)}`, (scope) => apiOf(scope).bonusAsync(BonusLevelResponse, 7, pick)],
  ['POST game-service/vezav/7/collectItems {"choice":2,"pageId":3}', (scope) => apiOf(scope).collectItemsAsync(BonusLevelResponse, 7, { choice: 2, pageId: 3 })],
  ['GET game-service/machines/actualFeatures/1/7', (scope) => apiOf(scope).getFeaturesInfoAsync(1, 7)],
  ['POST maas-machine/machines/7/spin {"spinBet":50}', (scope) => scope.create(MaasMachineApi).sendAsync(MaasSpinResponseDto, 'machines/7', 'spin', { spinBet: 50 })],
]);

/** The record of the answer comes first, which the rows' types do not know. */
const withType = (...values: unknown[]) => values as never;
testClients([
  client(
    MachineGameApi,
    {
      startGameAsync: [[900], { linesCount: 5, lastSpinResult: undefined }],
      spinAsync: [
        withType(SpinResponseDto, 900, spin),
        { spinResult: { bet: { value: 10 } }, userStatus: { experience: 10 } },
      ],
      extendedSpinAsync: [withType(SpinResponseDto, 900, extended), { userStatus: { experience: 20 } }],
      stateAsync: [[900], { lastBetId: 2, lastSpinResult: { winAmount: 70 } }],
      bonusAsync: [withType(ScatterResponseDto, 900, pick), { freeSpins: 0 }],
      collectItemsAsync: [withType(BonusLevelResponse, 900, { choice: 1 }), { amount: 5 }],
      getFeaturesInfoAsync: [[1, 900], expect.arrayContaining([{ id: 2, levelId: 1, value: 10, type: 'Bet' }])],
    },
    (player) => {
      player.setNextOutcome('spin', {}, { winAmount: 70 });
      player.setNextOutcome('collect', { amount: 5 });
    },
  ),
  client(MaasMachineApi, {
    sendAsync: [withType(MaasSpinResponseDto, 'machines/900', 'spin', { spinBet: 50 }), { route: {} }],
  }),
  client(
    BonusGameApi,
    {
      getBonusGameInfoAsync: [['a'], { gameId: 'a' }],
      getGamePreviewAsync: [['b'], { gameId: 'b' }],
      playBonusGameAsync: [['a', { index: 0 }], { gameOver: true }],
    },
    (player) => {
      for (const id of ['a', 'b']) grantBonusGame(player, id, [100, 200], 1);
    },
  ),
]);

async function setUp() {
  const game = await headlessClient();
  const answerOf = async <T>(call: Promise<T>) => (await game.play(call)).value;
  return {
    ...game,
    answerOf,
    session: game.scope.resolve(IGameSession),
    service: new MachineScope(game.scope).resolve(GameService),
  };
}

test('a spin sends the cheat value only with a cheat, and is reported while the player has no experience', async () => {
  const { service, session, scope, sent, answerOf } = await setUp();
  const report = vi.spyOn(scope.resolve(ExternalApi), 'firstUserSpin');
  AppGlobals.lastSpinTime = undefined;
  session.cheatValue = '{1,2}';
  await answerOf(service.spinAsync(SpinResponseDto, 5, 2, 900, 'a'));
  await answerOf(service.extendedSpinAsync(SpinResponseDto, 5, 2, 900, 'b', undefined, {}));
  session.experienceController.update(20);
  await answerOf(service.spinAsync(SpinResponseDto, 5, 2, 900, 'c', undefined, ApiRequestCheat.CheatConfigFromDevice));

  const cheats = sent.filter((line) => line.includes('/900/')).map((line) => /"cheatValue":"(.*?)"/.exec(line)?.[1]);
  expect(cheats).toEqual([undefined, undefined, '{1,2}']);
  expect(report.mock.calls).toEqual([[session.sessionInfo!.userDbId]]);
  expect(AppGlobals.lastSpinTime).toBeDefined();
});

test('a bonus answer has whole additional values, prizes of the type asked for, and the balance after it', async () => {
  const { service, session, player, answerOf } = await setUp();
  player.setNextOutcome('spin', { bonus: true });
  player.setNextOutcome('bonus', {
    bonusState: 'CLOSED',
    totalWin: 700,
    additionalValues: { ONE: 2.7, MANY: [1.2, 3], EXCLUDES: { a: 1.5 }, WORD: 'x' },
    bonusPrizeMessages: [{ position: 1, value: 5 }],
  });
  const { userStatus } = await answerOf(service.spinAsync(SpinResponseDto, 5, 2, 900, 'a'));
  const answer = await answerOf(service.bonusAsync(BonusPrizeMessagesResponse, 0, 900, BonusAction.BonusGameChoose));

  expect(Object.fromEntries(answer.additionalValues!)).toEqual({
    ONE: 2,
    MANY: [1, 3],
    EXCLUDES: new Map([['a', 1.5]]),
    WORD: 'x',
  });
  expect(answer.getBonusPrizeMessages(PositionValue)).toStrictEqual([
    Object.assign(new PositionValue(), { position: 1, value: 5 }),
  ]);
  expect(session.serverBalance.balance).toBe(userStatus!.balanceInCoins + 700);
});

test('a bonus game outside a machine hides what is not picked, and pays once however often a pick is sent', async () => {
  const { scope, player, answerOf } = await setUp();
  const service = scope.create(BonusGameService);
  const before = player.coins;
  grantBonusGame(player, 'gift', [100, 200, 400], 2);
  for (const index of [2, 2]) await answerOf(service.playAsync('gift', { index }));
  expect((await answerOf(service.getInfoAsync('gift')))?.items).toEqual([
    { index: 0 },
    { index: 1 },
    { index: 2, coins: 400 },
  ]);
  expect(player.coins).toBe(before);
  for (const index of [0, 0, 1]) expect((await answerOf(service.playAsync('gift', { index })))?.gameOver).toBe(true);
  expect(player.coins).toBe(before + 500);
});
