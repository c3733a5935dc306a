import { expect, test } from 'vitest';
import { TextEditorNode } from '#engine/nodes/text/TextEditorNode';
import { headlessClient } from '#test/headlessClient';

test("a phone's keyboard lifts the picture only as far as it covers the field, and until it is gone", async () => {
  const { game, wait } = await headlessClient();
  const { softInput } = game.platform;
  const { height } = game.gameView.currentDisplayMode;
  const places: number[] = [];
  for (const y of [0.2, 0.9]) {
    const field = new TextEditorNode(game);
    field.boundingRect = field.boundingRect.clone().set(0, 0, 200, 44);
    field.transformModel.setPosition(100, y * 640);
    game.root.addChild(field);
    field.showSoftInput();
    softInput.keyboardHeightChanged.emit(0.4 * height);
    await wait(50);
    places.push(game.input.sceneToCanvas(field.getWorldCenterPosition()).y / height);
    field.hideSoftInput();
    await wait(50);
    expect(game.root.transformModel.y).toBe(0);
  }
  expect(places[0]).toBeCloseTo(0.2, 1);
  expect(places[1]).toBeLessThan(0.6);
});
