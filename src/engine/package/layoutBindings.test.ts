import { expect, test } from 'vitest';
import { controlsPackage } from '#test/badInput/controlsPackage';
import { headlessGame } from '#test/headlessGame';
import { BinaryPackage } from '../content/BinaryPackage';
import { MemoryStream } from '../content/streams';
import type { ScrollAreaNode } from '../nodes/controls/scrolling/ScrollAreaNode';
import { SceneV3Resource } from './sceneResources';
import { SceneV3Builder } from './SceneV3Builder';

test('a scene ties wrappers, groups and scroll bars together, and all but the bar scrolls', () => {
  const { game, play } = headlessGame();
  const resource = new BinaryPackage(new MemoryStream(controlsPackage()), false, 'file').readResource(
    SceneV3Resource,
    'controls',
  )!;
  const area = new SceneV3Builder(game, undefined).buildScene(resource) as ScrollAreaNode;
  game.root.addChild(area);
  area.contentOffset = { x: 0, y: 300 };
  play(60);
  const far = area.findById('far')!.getWorldCenterPosition();
  expect([far.x > 60, far.y]).toEqual([true, 15 - 300]);
  expect([area.verticalBar!.numericBar.result.virtPos, area.verticalBar!.parent === area]).toEqual([75, true]);
});
