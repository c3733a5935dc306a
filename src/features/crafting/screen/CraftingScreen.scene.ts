import { picture, scene } from '#engine/scene/contract';
import { bare } from '#engine/scene/pieces';

/** The page fills the screen, and the pantry lies over it. */
export const craftingScreen = scene({
  path: 'Crafting/Screen/screen.object',
  root: 'screen',
  flow: 'stack',
  nodes: {
    ground: picture('backdrop', { size: ['fill', 'fill'] }),
    pageHolder: bare('fill', 640, { at: [0, 0] }),
    questsHolder: bare(72, 74, { pin: 'topLeft', at: [4, 66], overlaps: true }),
    storeHolder: bare('fill', 640, { at: [0, 0] }),
  },
});
