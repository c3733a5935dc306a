import { expect, test } from 'vitest';
import { testMachine } from '#test/machines/testMachine';
import { playMachine } from '#test/playMachine';

testMachine(360);

test('sticky icons come near its own mega jackpot, which celebrates its share', async () => {
  const sticky = (count: number) => {
    const cells = Array.from({ length: 15 }, (_, cell) => (cell < count ? 16 : 3 + (cell % 7)));
    return { viewReels: [0, 5, 10].map((row) => cells.slice(row, row + 5)), stickyIndexes: [...Array(count).keys()] };
  };
  const features = [{ triggerType: 'COMMUNAL_JACKPOT_BONUS', values: [{ winAmount: 900 }] }];
  const client = await playMachine(360, [
    { ...sticky(6), reSpinCount: 2 },
    { ...sticky(12), reSpinCount: 1 },
    { ...sticky(12), winAmount: 1100, features },
  ]);
  expect(client.seen('node social_jackpot anticipation', 'node social_jackpot win')).toEqual([
    'node social_jackpot anticipation',
    'node social_jackpot win',
  ]);
  client.expectInOrder();
});
