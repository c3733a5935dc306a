import { expect, test } from 'vitest';
import { machineClient } from '#test/playMachine';

test.each([
  { what: 'coins', id: 262, engine: 0, from: 19, to: 32 },
  { what: 'coins of the re-spins', id: 262, engine: 1, from: 19, to: 32 },
  { what: 'magnets', id: 264, engine: 0, from: 17, to: 17 },
  { what: 'coins of the re-spins', id: 264, engine: 1, from: 17, to: 27 },
  { what: 'fruits', id: 366, engine: 0, from: 34, to: 34 },
  { what: 'boxes of the free spins', id: 277, engine: 0, from: 16, to: 19, rule: 'freeSpins' },
])('the $what of machine $id spin past on its reels', async ({ id, engine, from, to, rule }) => {
  const client = await machineClient(id);
  await client.open();
  if (rule) client.player.setNextOutcome('slotRule', rule);
  await client.spin();
  await client.playUntil(() => client.answers() >= (rule ? 3 : 1), 'the series did not begin');
  const { iconEnumerator } = client.slot().gameEnvironment.reelEngines[engine]!;
  const passing = [0, 1, 2, 3, 4].flatMap((reel) =>
    Array.from({ length: 60 }, (_, position) => iconEnumerator.getNext(reel, 1000 + position)),
  );
  expect(passing.some((icon) => icon >= from && icon <= to)).toBe(true);
});
