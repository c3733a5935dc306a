import { expect, test } from 'vitest';
import { losingRows } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import { BigIcon } from '../../framework/components/bigIcons/bigIconRecords';
import { Slot87BigIconIdCorrector, Slot87IconEnumerator } from './machine';

testMachine(87);

test('the faceless icon of the strips is never a wild or faceless again, and one for the whole visit', () => {
  for (let visit = 0; visit < 200; visit++) {
    const enumerator = new Slot87IconEnumerator(2, 1, [2, 12]);
    enumerator.setSpinedReels([
      [13, 4],
      [5, 13],
    ]);
    const face = enumerator.newFacelessIconIndex;
    expect([2, 12, 13]).not.toContain(face);
    expect([enumerator.getStripIcon(0, 0), enumerator.getStripIcon(1, 1), enumerator.getStripIcon(1, 0)]).toEqual([
      face,
      face,
      4,
    ]);
  }
});

test('single and double big icons share their pictures', () => {
  const icons = [3, 14, 6, 17].map((id) => new BigIcon(id));
  const corrector = new Slot87BigIconIdCorrector({ getIcons: () => icons, isBigIcons: () => true });
  expect(corrector.getIcons().map(({ id }) => id)).toEqual([4, 4, 7, 7]);
});

test('masks come off before the win is told', async () => {
  const client = await machineClient(87);
  await client.open();
  const viewReels = losingRows(client.rules);
  const iconsIndexes = [0, 1, 2];
  const values = iconsIndexes.map((position) => ({ id: 5, position }));
  for (const cell of iconsIndexes) viewReels[0]![cell] = 13;
  const features = [{ triggerType: 'DYNAMIC_ICON', values }];
  client.load([{ viewReels, features, winAmount: 60, winLines: [{ lineIndex: 1, iconsIndexes, winAmount: 60 }] }]);
  await client.spin();
  const { reelEngine } = client.slot().gameEnvironment;
  const shown = () => iconsIndexes.map((reel) => reelEngine.getStopedIconIndex(reel, 0)).join();
  await client.playUntil(() => shown() === '13,13,13', 'the masks did not land');
  expect(client.seen('win')).toEqual([]);
  await client.playUntil(() => client.seen('win').length > 0, 'the win was not told');
  expect(shown()).toBe('5,5,5');
  await client.rest();
  client.expectInOrder();
});
