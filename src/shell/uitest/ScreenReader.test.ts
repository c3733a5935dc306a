import { expect, test } from 'vitest';
import { runAndForget } from '#core/tasks/tasks';
import { headlessClient } from '#test/headlessClient';
import { TestItem, TestPopup } from '#test/uiControls';
import { ScreenReader } from './ScreenReader';

test('a node has a point only while a press would reach it', async () => {
  const { scope, screen, create, wait, game } = await headlessClient();
  const reader = scope.create(ScreenReader);
  const { leftBtn } = screen.nodes;
  const pointAsync = async (node = 'leftBtn', control = 'TestScreen') => {
    await wait(500);
    const answer = reader.pointOf(control, node);
    return 'why' in answer ? answer.why : answer.value;
  };
  const { x, y } = game.input.sceneToCanvas(leftBtn.getWorldCenterPosition());
  expect(await pointAsync()).toEqual({ x, y });
  expect(await pointAsync('leftBtn', 'ScreenUiControlBase')).toEqual({ x, y });
  expect(await pointAsync('noBtn')).toBe('"noBtn" of TestScreen does not exist');
  expect(await pointAsync('okBtn', 'TestPopup')).toBe('no such TestPopup is shown');

  runAndForget(screen.showModalPopupV3Async(await create(TestPopup)), screen, 'The popup failed');
  expect(await pointAsync()).toContain('is covered by');
  expect(await pointAsync('okBtn', 'TestPopup')).toHaveProperty('x');
  leftBtn.transformModel.positionX = -1000;
  expect(await pointAsync()).toContain('is off the screen');
  leftBtn.disabled = true;
  expect(await pointAsync()).toContain('is disabled');
  leftBtn.visible = false;
  expect(await pointAsync()).toContain('is hidden');
});

test('texts are read of the control that is meant', async () => {
  const { scope, screen, create } = await headlessClient();
  const reader = scope.create(ScreenReader);
  for (const name of ['first', 'second']) {
    const { nodes } = await create(TestItem, { parent: screen.nodes.place });
    nodes.count.text = name;
    nodes.stars[1]!.postStateMachineEvent('On');
    nodes.prizes[1]!.text = `${name} prize`;
  }
  expect([
    reader.textOf('TestItem', 'count'),
    reader.textOf('TestItem', 'count', { index: 0 }),
    reader.textOf('TestItem', 'prizes[1]', { withText: 'first' }),
    reader.textOf('TestItem', 'inner'),
  ]).toEqual(['second', 'first', 'first prize', 'inner'].map((value) => ({ value })));
  expect(reader.tree()).toMatch(/^TestScreen\n {2}\[leftBtn]\n[^]* {2}TestItem\n[^]* {4}count: "first"/m);
});
