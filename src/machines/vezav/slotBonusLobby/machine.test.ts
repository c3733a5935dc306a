import { expect, test } from 'vitest';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';

testMachine(907);

test('a player who left a table of the arena goes on at it', async () => {
  const client = await machineClient(907);
  await client.open();
  client.player.setNextOutcome('slotRule', 'miniGame');
  await client.spin();
  const isInArena = () => !!client.game.root.findById('Table_0');
  await client.playUntil(isInArena, 'the arena did not open');
  const choices = () => (client.seat.states.miniGame as { choices: number[] }).choices;
  await client.playUntil(() => choices().length === 2, 'no pick was made at a table');
  await client.start();
  const seen = new Set<boolean>();
  await client.playUntil(() => {
    seen.add(isInArena());
    return !client.seat.last!.bonus;
  }, 'the bonus did not end');
  expect([...seen]).toEqual([false]);
  await client.rest();
  client.expectInOrder();
});
