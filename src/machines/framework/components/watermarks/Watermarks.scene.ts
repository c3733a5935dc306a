import { container, picture, scene } from '#engine/scene/contract';

const mark = (count: number) =>
  container({
    [`badge_${count}`]: picture(
      { of: count > 1 ? `gem stone: x${count}` : 'gem stone' },
      { size: [58, 58], at: [88, 4] },
    ),
  }).with({ size: [150, 132], at: [0, 0], flow: 'stack' });

/** One cell for each count, from 0. */
export const watermarksScene = scene({
  path: 'slot/watermarks/scene.object',
  flow: 'stack',
  nodes: Object.fromEntries([0, 1, 2, 3, 4, 5].map((count) => [`mark_${count}`, mark(count)])),
});
