import { picture, scene } from '#engine/scene/contract';

export const frameWatermarkScene = scene({
  path: 'slot/frame/scene.object',
  max: 30,
  size: [150, 132],
  nodes: { frame: picture('rim', { size: [146, 128], pin: 'center', tint: 'gold' }) },
});
