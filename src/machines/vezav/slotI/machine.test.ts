import { expect, test } from 'vitest';
import { losingRows } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { playMachine } from '#test/playMachine';

testMachine(942);

test('three by three equal icons play as one giant', async () => {
  const { seen } = await playMachine(942, (game) => {
    const giant = losingRows(game).map((icons) => icons.map((icon, reel) => (reel > 0 && reel < 4 ? 5 : icon)));
    const small = losingRows(game).map((icons, row) => icons.map((icon, reel) => (row && reel > 2 ? 5 : icon)));
    return [{ viewReels: giant }, { viewReels: small }];
  });
  expect(seen('node play')).toEqual(['node play anim']);
});
