import { expect, test } from 'vitest';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import { Slot367RespinMode } from './Slot367Config';

testMachine(367);

const { LeftLion, RightLion, BothLions } = Slot367RespinMode;

test('re-spins wake those whose pots are full, also after a reload, and multiply their coins', async () => {
  const client = await machineClient(367);
  const awake = () => ['left_lion', 'right_lion'].map((id) => client.seen(`node ${id}`).at(-1) === `node ${id} awake`);
  await client.open();
  client.player.setNextOutcome('slotRule', 'holdAndSpin');
  await client.spin();
  await client.playUntil(() => client.seat.last!.reSpinCount === 2, 'the re-spins did not start');
  const { mode } = client.seat.states.pots as { mode: Slot367RespinMode };
  const expected = [LeftLion, RightLion].map((lion) => mode === lion || mode === BothLions);
  expect(awake()).toEqual(expected);
  await client.start();
  await client.playUntil(() => client.slot().stateMachine.getActiveState()?.id === 'Respin', 'they did not go on');
  expect(awake()).toEqual(expected);

  await client.rest();
  expect(awake()).toEqual([false, false]);
  const worth: Record<number, number> = { 16: 20, 17: 50, 18: 100, 19: 200 };
  const { viewReels, collapsingWinAmount } = client.seat.last!;
  const inSight = viewReels.flat().reduce((sum, icon) => sum + (worth[icon] ?? 0), 0);
  expect(collapsingWinAmount).toBe(inSight * [1, 2, 3, 5][mode]!);
});
