import { expect, test } from 'vitest';
import { construct, stub } from '#core/di/testing';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { losingRows } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import { IconIndex } from '../../framework/reels/data/cells';
import { Slot366IconsConfig } from './Slot366Config';
import { Slot366WildReplacementsProvider } from './wilds';

testMachine(366);

test.each([
  [[0], []],
  [
    [0, 1],
    [12, 10],
  ],
  [
    [0, 2],
    [2, 2],
  ],
  [
    [0, 1, 2],
    [13, 10, 10],
  ],
  [
    [0, 1, 2, 3],
    [2, 2, 2, 2],
  ],
])('wilds in the rows %j become %j', (rows, expected) => {
  const provider = construct(Slot366WildReplacementsProvider, [], stub(Slot366IconsConfig, new Slot366IconsConfig()));
  const merged = provider.getReplacements(rows.map((line) => new IconIndex(1, line, 2)));
  expect(merged.map(({ drawableIndex }) => drawableIndex)).toEqual(expected);
});

test('wilds that stand together merge until the reels start again', async () => {
  const client = await machineClient(366);
  const tallWilds = () =>
    client.slot().gameEnvironment.slotScene.findByIdAs(ContainerNode, 'sticky_holder')!.children.length;
  await client.open();
  const rows = losingRows(client.rules).map((icons, row) => icons.with(2, 2).with(4, row ? 2 : 3));
  client.player.setNextOutcome('slotRows', rows);
  await client.playSpins(1);
  expect(tallWilds()).toBe(2);
  await client.playSpins([{}]);
  expect(tallWilds()).toBe(0);
});

test('the fruits that are counted one after the other add up to the win of the re-spins', async () => {
  const client = await machineClient(366);
  await client.open();
  for (let series = 0; series < 4; series++) {
    client.player.setNextOutcome('slotRule', 'holdAndSpin');
    await client.spin();
    await client.rest();
    client.expectInOrder();
    const { viewReels, stickyIndexes, collapsingWinAmount } = client.seat.last!;
    const { colors } = client.seat.states.baskets as { colors: string[] };
    const worthOf = (cell: number) => [40, 100, 200, 400][(viewReels.flat()[cell]! - 34) % 14]!;
    const isBlue = (cell: number) => colors[cell < 18 ? 0 : 1] === 'blue';
    const expected = stickyIndexes.reduce((sum, cell) => sum + worthOf(cell) * (isBlue(cell) ? 2 : 1), 0);
    expect(collapsingWinAmount, colors.join(' and ')).toBe(expected);
  }
});
