import { holder, picture, scene } from '#engine/scene/contract';

const bare = (width: number | 'fill', height: number | 'fill') => holder(width, height).with({ look: 'none' });

/** The page fills the screen, and the pantry lies over it. */
export const craftingScreen = scene({
  path: 'Crafting/Screen/screen.object',
  root: 'screen',
  flow: 'stack',
  nodes: {
    ground: picture('backdrop', { size: ['fill', 'fill'] }),
    pageHolder: bare('fill', 640).with({ at: [0, 0] }),
    questsHolder: holder(72, 74).with({ look: 'none', pin: 'topLeft', at: [4, 66], overlaps: true }),
    storeHolder: bare('fill', 640).with({ at: [0, 0] }),
  },
});
