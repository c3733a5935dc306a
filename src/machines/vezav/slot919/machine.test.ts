import { expect, test } from 'vitest';
import { ButtonNode } from '#engine/nodes/ButtonNode';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { scatterWin } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';

testMachine(919);

test('pieces are collected, the button raises the bet for more of them, and the puzzle ends with its period', async () => {
  const client = await machineClient(919);
  await client.open();
  const piece = (currentProgress: number, seconds: number) => ({
    progressiveStates: [{ id: 0, currentProgress, progressiveSize: 9 }],
    features: [{ triggerType: 'XML_ENABLED_PERIOD', values: [seconds] }],
  });
  await client.playSpins([piece(1, 60), piece(3, 60)]);
  const { gameScene, betManager } = client.slot().gameEnvironment;
  const text = (id: string) => gameScene.findByIdAs(TextRendererNode, id)!.text;
  const button = gameScene.findByIdAs(ButtonNode, 'btn_lets_play')!;
  expect(text('progress_txt')).toBe('3 / 9');

  client.load([piece(3, 60)]);
  await client.spin();
  await client.playUntil(() => client.slot().gameEnvironment.reelEngine.isSpinning, 'the reels did not start');
  expect([button.disabled, gameScene.findByIdAs(ButtonNode, 'btn_open_map')!.disabled]).toEqual([true, true]);
  await client.rest();

  const before = betManager.betId;
  client.touch(button.getWorldCenterPosition());
  await client.wait(500);
  expect(betManager.betId).toBeGreaterThan(before);
  expect(client.seen('node puzzle_panel')).toEqual(['node puzzle_panel active']);
  await client.wait(60_000);
  expect([text('puzzle_timer_txt'), client.seen('node puzzle_panel').at(-1)]).toEqual([
    '00:00:00',
    'node puzzle_panel hide',
  ]);
});

test('the digits of a pot count up to its amount, and show it whole in a mode of free spins', async () => {
  const client = await machineClient(919);
  await client.open();
  const { slotScene, betManager } = client.slot().gameEnvironment;
  const shown = () => {
    const cells = slotScene.findByIdAs(ContainerNode, 'jackpot_3')!.findAllById(TextRendererNode, 'cell');
    return Number(
      cells
        .map(({ text }) => text)
        .join('')
        .replaceAll(',', ''),
    );
  };
  const whole = 100 * betManager.totalFeatureValue;
  expect(shown()).toBe(0.97 * whole);
  await client.wait(5000);
  expect([shown() > 0.97 * whole, shown() < whole]).toEqual([true, true]);

  await client.playSpins((game) => [{ ...scatterWin(game, 1), freeSpinModeId: 3 }]);
  expect(shown()).toBe(whole);
});
