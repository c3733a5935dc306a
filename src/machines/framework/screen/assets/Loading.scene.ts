import { label, scene } from '#engine/scene/contract';
import { shining } from '#engine/scene/pieces';

export const loadingPreloader = scene({
  path: 'loading/scene.object',
  root: 'screen',
  look: 'dim',
  flow: 'column',
  gap: 24,
  nodes: {
    emblem: shining('slot machine', 150),
    words: label('Loading', { fontSize: 30, size: [240, 40] }),
  },
});
