import { expect, test } from 'vitest';
import { testMachine } from '#test/machines/testMachine';
import { machineClient, playMachine } from '#test/playMachine';
import { EGGS, Slot218Constants } from './Slot218Constants';

const { COLOR_EGG_IDS } = Slot218Constants;

testMachine(218);

test('the eggs fall line by line, and the lowest ones are collected: gold in the basket, colours for the jackpot', async () => {
  const egg = (column: number, line: number, iconId: number) => ({ column, line, iconId });
  const answer = (told: object) => ({ features: [{ triggerType: EGGS, values: [told] }] });
  const { seen, slot, rules, expectInOrder } = await playMachine(218, [
    { ...answer({ field: [egg(0, 2, 41), egg(3, 1, 35)] }), reSpinCount: 2 },
    answer({ collected: [egg(0, 2, 41)], grown: [egg(4, 0, 36)], field: [egg(3, 2, 35), egg(4, 0, 36)], prize: 200 }),
    {
      ...answer({ collected: [egg(3, 2, 35)], field: [egg(4, 1, 36)], prize: 200, colors: [2] }),
      winAmount: 200,
      collapsingWinAmount: 200,
    },
  ]);
  expect(seen('node basket', 'node color_eggs', 'win')).toEqual([
    'node basket add',
    'node basket default',
    'node color_eggs type_2_reel_3',
    'node color_eggs default',
    'win 200',
  ]);
  const { reelEngine } = slot().gameEnvironment;
  expect(rules.icons, 'the regular icons are back').toContain(reelEngine.getStopedIconIndex(0, 0));
  expect(seen('node color_2').slice(-2)).toEqual(['node color_2 found', 'node color_2 default']);
  expectInOrder();
});

test('the last of the five colours wins the jackpot, also of a field that is full of eggs', async () => {
  const client = await machineClient(218);
  await client.open();
  const { player, seat } = client;
  player.setNextOutcome('slotRule', 'eggs');
  const { coins } = player;
  await client.spin();
  await client.playUntil(() => client.answers() === 2, 'the re-spins did not start');
  const cells = Array.from({ length: 15 }, (_, cell) => ({ column: cell % 5, line: Math.floor(cell / 5) }));
  const field = cells.map((cell) => ({ ...cell, iconId: COLOR_EGG_IDS[cell.column]! }));
  Object.assign(seat.states.eggs!, { field, colors: [], prize: 0 });
  await client.rest();
  expect(seat.last!.winAmount).toBeGreaterThanOrEqual(15 * 200);
  client.expectWinInSight(coins, 'a full field');
  client.expectInOrder();
});
