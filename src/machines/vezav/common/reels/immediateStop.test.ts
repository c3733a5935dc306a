import { expect, test } from 'vitest';
import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { machineClient } from '#test/playMachine';
import { StandardSlotBootstrapper } from '../assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../assembly/StandardSlotModule';
import {
  registerImmediatelyStop,
  Slot307ImmediatelyStopProvider,
  Slot309ImmediatelyStopProvider,
} from './immediateStop';

test.each([Slot307ImmediatelyStopProvider, Slot309ImmediatelyStopProvider])(
  'with %o the machine goes on from an early stop when the reels stand',
  async (provider) => {
    class EarlyStopModule extends StandardSlotModule {
      protected override registerWorkers(builder: ContainerBuilder) {
        registerImmediatelyStop(builder, provider);
      }
    }
    const client = await machineClient({ module: EarlyStopModule, bootstrapper: StandardSlotBootstrapper });
    await client.open();
    const { stateMachine, gameEnvironment } = client.slot();
    const spinning: boolean[] = [];
    stateMachine.stop.entered.add(() => spinning.push(gameEnvironment.reelEngine.isSpinning), spinning);
    // The second stop needs an action of its own.
    for (const winAmount of [70, 50]) {
      client.load([{ winAmount }]);
      await client.spin();
      await client.playUntil(() => stateMachine.stop.isActive, 'the reels did not brake');
      stateMachine.doStop();
      await client.rest();
    }
    expect([spinning, client.seen('win')]).toEqual([
      [false, false],
      ['win 70', 'win 50'],
    ]);
    client.expectInOrder();
  },
);
