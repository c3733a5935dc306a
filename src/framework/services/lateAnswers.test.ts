import { expect, test } from 'vitest';
import type { ILifetimeScope } from '#core/di/ILifetimeScope';
import { IVarnicaDeviceInfo } from '#core/host/IVarnicaDeviceInfo';
import { isCanceled } from '#core/tasks/CancellationToken';
import { delay } from '#core/tasks/tasks';
import type { Player } from '#standin/Player';
import type { StandInServer } from '#standin/StandInServer';
import { serverClient } from '#test/serverClient';
import { signInAtOnce } from '#test/serverModules';
import { IRequestConveyor } from '../api/pipeline/IRequestConveyor';
import { NewUserBonusType } from '../enums/NewUserBonusType';
import { BonusModule } from './bonus/BonusModule';
import { IBonusService } from './bonus/BonusService';
import { ILobbyService } from './lobby/ILobbyService';
import { LobbyServicesModule } from './lobby/LobbyServicesModule';
import { IBalanceController } from './session/IBalanceController';
import { IGameSession } from './session/IGameSession';

// Each row asks as one player and returns what the next player gets to see of the answer.
test.each<[string, unknown, (scope: ILifetimeScope, first: Player, server: StandInServer) => Promise<unknown>]>([
  ['waiting bonuses', [], (scope) => scope.resolve(IBonusService).getConnectBonusAsync(NewUserBonusType.WelcomeBonus)],
  ['bonuses by id', undefined, (scope) => scope.resolve(IBonusService).getNewUserBonusesAsync()],
  [
    'lobby bonuses',
    'cancelled',
    (scope) =>
      scope
        .resolve(IBonusService)
        .getUserBonusesAsync()
        .catch((error: unknown) => isCanceled(error) && 'cancelled'),
  ],
  ['collected coins', 0, (scope) => scope.resolve(IBonusService).collectBonusWithAmountAsync(1)],
  [
    'balance',
    { coins: 1_000_000, userInfo: undefined },
    async (scope, first) => {
      first.coins = 5;
      await scope.resolve(IBalanceController).synchronizeUserBalanceAsync();
      const { currentCoins, userInfo } = scope.resolve(IGameSession);
      return { coins: currentCoins, userInfo };
    },
  ],
  [
    'refusal of the session',
    [],
    async (scope, first, server) => {
      const refusals: number[] = [];
      scope.resolve(IRequestConveyor).sessionRefused.add((code) => refusals.push(code), refusals);
      server.accounts.expireSession(first);
      await expect(scope.resolve(ILobbyService).getUserInfoAsync()).rejects.toThrow('401');
      return refusals;
    },
  ],
])('a late answer does not reach the next player: %s', async (_what, expected, ask) => {
  const device = { applicationVersion: '2.0' } as IVarnicaDeviceInfo;
  const { scope, server, player } = serverClient(new BonusModule(), new LobbyServicesModule(), (builder) =>
    builder.registerInstance(device).as(IVarnicaDeviceInfo),
  );
  server.faults.add({ kind: 'late', delay: 30 });
  const asking = ask(scope, player, server);
  await delay(0);
  signInAtOnce(scope, server);
  expect(await asking).toEqual(expected);
});
