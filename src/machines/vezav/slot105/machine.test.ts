import { expect, test } from 'vitest';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import { StickyWildEntityManager } from '../../framework/reels/icons/StickyWildEntityManager';

testMachine(105);

test('a tall wild plays for each of its cells, also where the window cuts it off', async () => {
  const client = await machineClient(105);
  await client.open();
  const { reelEngine: engine } = client.slot().gameEnvironment;
  const played = new Set<string>();
  engine.animationStarted.add((entity) => {
    const { reel, line, drawableIndex } = StickyWildEntityManager.getIconIndex(engine, entity);
    if (reel) played.add(`${drawableIndex} at ${reel},${line}`);
  }, played);
  // prettier-ignore
  await client.playSpins([{ viewReels: [[4, 5, 6, 7, 8], [3, 2, 9, 4, 5], [6, 2, 2, 8, 9]], winAmount: 50,
    winLines: [{ lineIndex: 1, iconsIndexes: [5, 6, 12], winAmount: 50 }] }]);
  expect([...played]).toEqual(['221 at 1,2', '221 at 2,3']);
  client.expectInOrder();
});
