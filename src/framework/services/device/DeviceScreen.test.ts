import { expect, test } from 'vitest';
import { DeviceScreen } from './DeviceScreen';

test.each([
  [1920, 1080, 1138, '16x9'],
  [1024, 768, 853, '4x3'],
  [600, 900, 853, '4x3'],
  [1500, 1000, 960, '3x2'],
  [3440, 1000, 1387, '16x9'],
  [0, 0, 1136, '16x9'],
])('a window of %d by %d gets a scene %d wide and the art for %s', (width, height, sceneWidth, art) => {
  const screen = new DeviceScreen();
  const scene = screen.detectCoordinateSystem({ width, height });
  expect([scene.width, scene.height, screen.resourcesRatio.toString()]).toEqual([sceneWidth, 640, art]);
});
