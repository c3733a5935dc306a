import { label, progress, scene } from '#engine/scene/contract';

export const slotPreloader = scene({
  path: 'Slot/preloader/scene.object',
  root: 'screen',
  look: 'backdrop',
  flow: 'column',
  nodes: {
    words: label('Loading', { fontSize: 24 }),
    progressBar: progress({ size: [360, 22] }),
  },
});
