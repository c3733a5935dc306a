import { picture, scene } from '#engine/scene/contract';

const edge = (size: readonly [number, number], at: readonly [number, number]) =>
  picture('flat', { size, at, tint: 'gold', opacity: 0.9 });

/** The icon stays in sight within it. */
export const frameWatermarkScene = scene({
  path: 'slot/frame/scene.object',
  max: 30,
  size: [150, 132],
  nodes: {
    top: edge([142, 5], [4, 3]),
    bottom: edge([142, 5], [4, 124]),
    left: edge([5, 126], [4, 3]),
    right: edge([5, 126], [141, 3]),
  },
});
