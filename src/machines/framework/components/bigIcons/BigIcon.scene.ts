import { picture, scene, sparks, sprite, timed } from '#engine/scene/contract';
import { overReels } from '../../screen/scene/Slot.scene';

/** A machine spreads it into its slot scene. */
export const bigIconsNodes = { big_icons: overReels };

const symbols = Array.from({ length: 16 }, (_, id) => `machine symbol ${id}`);

/** It is drawn for two cells by two. The frame of "symbol" is the icon id. */
export const bigSymbolScene = scene({
  path: 'slot/bigSymbol/scene.object',
  size: [300, 264],
  flow: 'stack',
  max: 4,
  nodes: {
    // It has no picture, since what a state with a length shows fades in.
    play: timed({ default: 0, anim: 1400 }).with({ size: [1, 1], look: 'none' }),
    back: picture('rim', { size: [296, 262], pin: 'center' }),
    light: picture('rays', { size: [300, 300], pin: 'center', tint: 'gold', motion: 'turn' }),
    symbol: sprite({ of: symbols }, { size: [250, 236], pin: 'center', motion: ['springIn', 'pulse'] }),
    stars: sparks({ size: [296, 262], pin: 'center' }),
  },
});
