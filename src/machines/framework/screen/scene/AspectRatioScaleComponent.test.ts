import { expect, test } from 'vitest';
import { machineClient } from '#test/playMachine';

test('what has flown to a panel beside the reels takes no room from them when the window is resized', async () => {
  const client = await machineClient(111);
  await client.open();
  const { gameScene, slotScene } = client.slot().gameEnvironment;
  const scaleAt = async (width: number, height: number) => {
    client.game.gameView.setSize(width, height);
    await client.wait(100);
    return gameScene.transformModel.scale.x;
  };
  const before = await scaleAt(1024, 768);
  slotScene.findById('shamrock_fly_0')!.transformModel.setPosition(1200, 300);
  await scaleAt(1136, 640);
  expect(await scaleAt(1024, 768)).toBe(before);
});
