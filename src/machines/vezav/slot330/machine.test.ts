import { expect, test } from 'vitest';
import { testMachine } from '#test/machines/testMachine';
import { playMachine } from '#test/playMachine';

testMachine(330);

test('its own mega jackpot celebrates its share, and is near while the bonus reel spins', async () => {
  // prettier-ignore
  const viewReels = [[16, 16, 16, 16, 11], [16, 16, 19, 11, 11], [11, 11, 11, 11, 11]];
  const sticky = { viewReels, stickyIndexes: [0, 1, 2, 3, 5, 6, 7] };
  const features = [
    { triggerType: 'BONUS_REEL', values: [11, 11, 11] },
    { triggerType: 'COMMUNAL_JACKPOT_BONUS', values: [{ winAmount: 900 }] },
  ];
  const client = await playMachine(330, [
    { ...sticky, reSpinCount: 1 },
    { ...sticky, features, winAmount: 1300 },
  ]);
  expect(client.seen('node social_jackpot win', 'node social_jackpot anticipation')).toEqual([
    'node social_jackpot win',
    'node social_jackpot anticipation',
  ]);
  client.expectInOrder();
});
