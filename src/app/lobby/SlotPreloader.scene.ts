import { picture, progress, scene } from '#engine/scene/contract';
import { shining } from '#engine/scene/pieces';

export const slotPreloader = scene({
  path: 'Slot/preloader/scene.object',
  root: 'screen',
  look: 'backdrop',
  flow: 'column',
  nodes: {
    sign: shining('slot machine', 190),
    words: picture({ words: 'Loading' }, { size: [300, 64] }),
    progressBar: progress({ size: [360, 22], tint: 'gold' }),
  },
});
