import { button, column, holder, label, picture, scene } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

const bare = (width: number | 'fill', height: number | 'fill') => holder(width, height).with({ look: 'none' });

/** The page fills the screen, and the pantry lies over it. */
export const craftingScreen = scene({
  path: 'Crafting/Screen/screen.object',
  root: 'screen',
  flow: 'stack',
  nodes: {
    ground: picture('backdrop', { size: ['fill', 'fill'] }),
    pageHolder: bare('fill', 640).with({ at: [0, 0] }),
    storeHolder: bare('fill', 640).with({ at: [0, 0] }),
  },
});

/** A page without anything on it yet. */
export const emptyCraftingPage = scene({
  path: 'Crafting/Screen/emptyPage.object',
  size: [1136, 640],
  grows: 1,
  max: 2,
  nodes: {
    sign: column(
      { pin: 'center', gap: 14 },
      {
        pot: thing('pot of food', 160, { motion: 'float' }),
        words: label('The cook is getting ready', { fontSize: 30, size: [500, 44], color: 'gold' }),
        backBtn: button().with({ tint: 'go', size: [200, 56] }),
      },
    ),
    closeBtn: button().with({ size: [48, 48], label: '×', fontSize: 34, pin: 'topRight', at: [14, 8] }),
  },
});
