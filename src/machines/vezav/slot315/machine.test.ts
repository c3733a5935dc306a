import { expect, test } from 'vitest';
import { ControlNode } from '#engine/nodes/ControlNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { designScreen } from '#engine/scene/looks';
import { scatterWin } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient, playMachine } from '#test/playMachine';
import { Slot315ReelEngineMap } from './reels';

testMachine(315);

test('the coins of the scatter game are told by its own popup, and paid once', async () => {
  const values = [{ freeSpinsCount: 8, superSpinsCount: 5, coinsPrizeMin: 600, coinsPrizeMax: 3000 }];
  const coins = { winAmount: 1000, freeSpinsAmount: 1000, features: [{ triggerType: 'SCATTER_GAME', values }] };
  const client = await playMachine(315, (game) => [{ ...scatterWin(game, 0), ...coins }]);
  expect(client.seen('popup', 'win')).toEqual([
    'popup Slot315ScatterGamePopup',
    'popup Slot315CoinsWinPopup',
    'win 1000',
  ]);
  client.expectInOrder();
});

test('the small reel and those to its right show icons of their own, each on its engine', async () => {
  const viewReels = [0, 1, 2].map((row) => [3, 4, 5, 6, 7].map((icon) => icon + (row && 1)));
  const client = await playMachine(315, [{ viewReels }]);
  const map = client.slot().scope.resolve(Slot315ReelEngineMap);
  const upperRow = [0, 1, 2, 3, 4].map((reel) => map.getEngineByReel(reel).getShownIcon(map.getLocalReel(reel), 0));
  expect(upperRow).toEqual([3, 4, 25, 46, 47]);
});

test('the chests that have been found are still counted later', async () => {
  const client = await machineClient(315);
  const count = () => client.slot().gameEnvironment.slotScene.findByIdAs(TextRendererNode, 'chests_txt')!.text;
  await client.open();
  await client.playSpins([{ progressiveStates: [{ id: 0, currentProgress: 3, progressiveSize: 8 }] }]);
  expect(count()).toBe('3 / 8');
  await client.open();
  expect(count()).toBe('3 / 8');
});

test('the background covers the screen, although the chest moves the machine to the left', async () => {
  const client = await machineClient(315);
  await client.open();
  const background = client.slot().gameEnvironment.slotScene.findByIdAs(ControlNode, 'bg')!;
  const cornerAt = (x: number, y: number) => background.calculateLocalToWorld({ x, y });
  const { x: left, y: top } = cornerAt(0, 0);
  const { x: right, y: bottom } = cornerAt(designScreen.width, designScreen.height);
  expect([left, top, right, bottom].map(Math.round)).toEqual([0, 0, designScreen.width, designScreen.height]);
});
