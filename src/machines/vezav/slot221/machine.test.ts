import { expect, test } from 'vitest';
import { ButtonNode } from '#engine/nodes/ButtonNode';
import { scatterWin } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient, playMachine } from '#test/playMachine';
import type { Slot221FeatureBetManager } from './featureBet';

testMachine(221);

test('a higher bet plays more reels, and is kept when the machine opens again', async () => {
  const client = await machineClient(221);
  await client.open();
  const current = () => {
    const { currentFeatureBet, totalFeatureValue } = client.slot().betManager as Slot221FeatureBetManager;
    return [currentFeatureBet?.reels?.length, totalFeatureValue];
  };
  const seen = [current()];
  for (let press = 0; press < 2; press++) {
    client.slot().gameEnvironment.slotScene.findByIdAs(ButtonNode, 'feature_bet_btn')!.clicked.emit();
    seen.push(current());
  }
  await client.playSpins([{}]);
  await client.open();
  expect([...seen, current()]).toEqual([
    [3, 200],
    [4, 400],
    [5, 600],
    [5, 600],
  ]);
});

test('only a scatter that wins free spins is announced', async () => {
  const { seen } = await playMachine(221, (game) => [
    { ...scatterWin(game, 0), scatterType: 'PAYING' },
    { ...scatterWin(game, 1), scatterType: 'FREE_SPINS' },
    {},
  ]);
  expect(seen('popup FreeSpinsStartMessage')).toHaveLength(1);
});

test('free spins of the wheel follow at once', async () => {
  const client = await machineClient(221);
  await client.open();
  for (let wheels = 0; !client.seat.last?.totalFreeSpins && wheels < 30; wheels++) {
    client.player.setNextOutcome('slotRule', 'wheel');
    await client.spin();
    await client.rest();
  }
  expect(client.seat.last).toMatchObject({ currentFreeSpins: 5, freeSpins: 0 });
  client.expectInOrder();
});
