import { expect, test } from 'vitest';
import { mapper } from '#core/records/mapper';
import { losingRows } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import { StartGameResponseDto } from '../../framework/net/api/gameRecords';
import { Slot91StartGameResponseConverter } from './machine';
import standIn from './machine.standin';
import { Slot91ExtraWildComponent } from './Slot91ExtraWildComponent';

testMachine(91);

test('special icons turn into others before the win is told, and a voice comments on it', async () => {
  const client = await machineClient(91);
  await client.open();
  const viewReels = losingRows(client.rules);
  viewReels[2]![0] = 13;
  viewReels[0]![1] = 14;
  const winLines = [{ lineIndex: 1, iconsIndexes: [5, 6, 7], winAmount: 50 }];
  client.load([{ viewReels, winAmount: 50, winLines }]);
  await client.spin();
  const { reelEngine } = client.slot().gameEnvironment;
  const shown = () => [reelEngine.getStopedIconIndex(0, 2), reelEngine.getStopedIconIndex(1, 0)].join();
  await client.playUntil(() => shown() === '13,14', 'the special icons did not land');
  const component = client.slot().scope.resolve(Slot91ExtraWildComponent);
  await client.playUntil(() => shown() === '2,3', 'they did not change');
  expect(component.transformIconsData.map(({ id, reel, line }) => [id, reel, line])).toEqual([
    [13, 0, 2],
    [14, 1, 0],
  ]);
  expect(client.seen('win')).toEqual([]);
  await client.rest();
  expect(client.seen('win')).toEqual(['win 50']);
  expect(client.seen('node random_voice').some((line) => /vo_[0-8]$/.test(line))).toBe(true);
  client.expectInOrder();
});

test('the machine opens without a wild on the fifth reel', () => {
  const rows = [
    [2, 4, 5, 6, 2],
    [3, 4, 5, 6, 7],
  ];
  const source = { initialReels: rows, lastSpinResult: { viewReels: rows } };
  const model = new Slot91StartGameResponseConverter().convertObject(mapper.read(StartGameResponseDto, source));
  const [first, ...others] = model.initialReels!;
  expect(first!.slice(0, 4)).toEqual([2, 4, 5, 6]);
  expect([7, 8, 9, 10, 11, 12]).toContain(first![4]);
  expect(others).toEqual([rows[1]]);
  expect(model.spinResponse!.viewReels[4]).toEqual([first![4], 7]);

  const initialReels = Array.from({ length: 60 }, () => rows[0]);
  const many = new Slot91StartGameResponseConverter().convertObject(
    mapper.read(StartGameResponseDto, { initialReels }),
  );
  const foreign = many.initialReels!.map((row) => row[4]!).filter((icon) => !standIn.game.icons.includes(icon));
  expect(foreign, 'icons that the machine does not have').toEqual([]);
});
