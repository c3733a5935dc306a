import { expect, test } from 'vitest';
import { losingRows } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { playMachine } from '#test/playMachine';

testMachine(934);

test('clouds pass only over a shower of wilds', async () => {
  const { seen } = await playMachine(934, (game) => {
    const viewReels = losingRows(game);
    for (const cell of [1, 2, 3]) viewReels[0]![cell] = 11;
    return [{}, { viewReels }, {}];
  });
  expect(seen('node rain rain')).toHaveLength(1);
});
