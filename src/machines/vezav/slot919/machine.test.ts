import { expect, test } from 'vitest';
import { ButtonNode } from '#engine/nodes/ButtonNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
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
}, 60_000);
