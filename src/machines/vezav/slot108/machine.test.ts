import { expect, test } from 'vitest';
import { losingRows } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import { Slot108BurningWildsComponent } from './Slot108BurningWildsComponent';

testMachine(108);

test('burning wilds explode from the last reel on, and leave the icons that have paid', async () => {
  const client = await machineClient(108);
  await client.open();
  const viewReels = losingRows(client.rules);
  viewReels[4]![1] = 14;
  viewReels[0]![5] = 15;
  const values = [
    { id: 19, position: 19 },
    { id: 20, position: 10 },
  ];
  await client.playSpins([{ viewReels, winAmount: 90, features: [{ triggerType: 'DYNAMIC_ICON', values }] }]);
  expect(client.seen('win')).toEqual(['win 90']);
  const { transformations, transformedIconData } = client.slot().scope.resolve(Slot108BurningWildsComponent);
  expect(transformations.map((cells) => cells.map(({ reel, line }) => `${reel},${line}`).join(' '))).toEqual([
    '5,1 4,1 5,0 4,0',
    '2,4 1,4 0,4 1,3',
  ]);
  const shown = () => {
    const { reelEngine } = client.slot().gameEnvironment;
    return transformedIconData.map(({ reel, line }) => reelEngine.getShownIcon(reel, line));
  };
  expect(shown()).toEqual([20, 0, 0, 19]);
  client.expectInOrder();
  await client.open();
  expect(shown(), 'opened again').toEqual([20, 0, 0, 19]);
});
