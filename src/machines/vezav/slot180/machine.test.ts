import { expect, test, vi } from 'vitest';
import { ButtonNode } from '#engine/nodes/ButtonNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { losingRows } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import { Slot180JackpotButtonComponent } from './components';

testMachine(180);

test('a strike tells what it pays before the win is told', async () => {
  const client = await machineClient(180);
  await client.open();
  const { slotScene } = client.slot().gameEnvironment;
  const viewReels = losingRows(client.rules);
  viewReels[1]![2] = 11;
  const winAmount = 3 * client.slot().betManager.totalFeatureValue;
  client.load([{ viewReels, winAmount, winLines: [{ lineIndex: 0, iconsIndexes: [7], winAmount }] }]);
  await client.spin();
  await client.playUntil(() => client.seen('node strike').length > 0, 'the strike did not come');
  expect([slotScene.findByIdAs(TextRendererNode, 'strike_txt')!.text, client.seen('win')]).toEqual(['3 x bet', []]);
  await client.rest();
  expect(client.seen('win')).toEqual([`win ${winAmount}`]);
});

test('the jackpots are not explained while spins follow each other by themselves', async () => {
  const client = await machineClient(180);
  await client.open();
  const { gameScene, slotState } = client.slot().gameEnvironment;
  const button = gameScene.findByIdAs(ButtonNode, 'btn_jackpot')!;
  const explain = client.slot().scope.resolve(Slot180JackpotButtonComponent);
  button.disabled = true;
  using _ = vi.spyOn(slotState, 'isAutospins', 'get').mockReturnValue(true);
  explain.enableTooltip();
  expect(button.disabled).toBe(true);
  vi.restoreAllMocks();
  explain.enableTooltip();
  expect(button.disabled).toBe(false);
});
