import { expect, test } from 'vitest';
import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { IGameSession } from '#framework/services/session/IGameSession';
import { machineClient } from '#test/playMachine';
import { showInState } from '../../../framework/components/workers/showInState';
import { workerOn } from '../../../framework/components/workers/workerOn';
import { WinMessageComponent } from '../../../framework/wins/spins/WinMessageComponent';
import { StandardSlotBootstrapper } from '../assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../assembly/StandardSlotModule';
import { Slot276CoinsController } from './coins';

class SilentMessage extends WinMessageComponent {
  protected override isSilent() {
    return true;
  }
}

test('a win that is told piece by piece comes to the balance piece by piece, and never more than it', async () => {
  const balances: number[] = [];
  class CoinsModule extends StandardSlotModule {
    protected override registerWorkers(builder: ContainerBuilder) {
      builder.registerType(SilentMessage).as(WinMessageComponent);
      const tell = workerOn(Slot276CoinsController, (coins) => {
        for (const amount of [30, 20, 500]) {
          coins.updateBalance(amount);
          balances.push(session.currentCoins);
        }
      });
      showInState(builder, 'Stop', tell);
    }
  }
  const client = await machineClient({ module: CoinsModule, bootstrapper: StandardSlotBootstrapper });
  const session = client.scope.resolve(IGameSession);
  await client.open();
  await client.playSpins([{ winAmount: 70 }]);
  const [first] = balances;
  expect(balances.map((balance) => balance - first!)).toEqual([0, 20, 40]);
  expect(balances[2]).toBe(client.player.coins);
  client.expectInOrder();
});
