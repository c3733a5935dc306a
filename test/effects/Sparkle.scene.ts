import { particles, scene } from '#engine/scene/contract';

export const sparkle = scene({
  path: 'Example/Sparkle/sparkle.object',
  size: [160, 160],
  nodes: { stars: particles({ at: [20, 20], size: [120, 120] }) },
});
