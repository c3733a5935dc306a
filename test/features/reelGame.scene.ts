import { container, scene, text, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { reelNodes } from '#features/common/reelGame/reelNodes';

export const testReelPage = scene({
  path: 'Test/ReelGame/scene.object',
  size: [300, 100],
  nodes: { reels: reelNodes(300, 100) },
});

const cell = { size: [150, 132], at: [0, 0] } as const;
const price = () => text('1', { id: 'price_txt', size: [100, 30], pin: 'bottom' });
export const testReelIcons = scene({
  path: 'Test/ReelGame/icons.object',
  flow: 'stack',
  nodes: {
    icon_1: container({ cherry: thing('cherries', 100) }).with(cell),
    icon_2: container({ coin: thing('coin', 100), still: price() }).with(cell),
    anim_2: timed({ default: 0, anim: 500 }, { nodes: { moving: thing('coin', 100), played: price() } }).with(cell),
  },
});
