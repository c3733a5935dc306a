import { expect, test } from 'vitest';
import { lineWin } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { playMachine } from '#test/playMachine';

testMachine(905);

test('the mouse announces the good spins, and no other', async () => {
  const { seen } = await playMachine(905, (game) => [{}, lineWin(game, 100), lineWin(game, 4000), { bonus: true }]);
  expect(seen('node good_fortune anim')).toHaveLength(2);
});
