import { picture, scene } from '#engine/scene/contract';
import type { Tint } from '#engine/scene/palette';
import { thing } from '#engine/scene/pieces';

const size = [150, 132] as const;
const glow = (shownIn: string[], tint: Tint) =>
  picture('glow', { size: [190, 170], pin: 'center', tint, opacity: 0.2, shownIn, motion: 'pulse' });

/** What lies over a sticky icon. Its states are the tags of the icons. */
export const stickyIconScene = scene({
  path: 'slot/sticky_icon/scene.object',
  max: 24,
  root: 'control',
  size,
  flow: 'stack',
  states: { default: 0, coins: 0, mini: 0, minor: 0, major: 0, grand: 0 },
  nodes: {
    miniGlow: glow(['mini'], 'go'),
    minorGlow: glow(['minor'], 'sky'),
    majorGlow: glow(['major'], 'accent'),
    grandGlow: glow(['grand'], 'stop'),
    lock: thing('locked', 34, {
      at: [6, 4],
      shownIn: ['coins', 'mini', 'minor', 'major', 'grand'],
      motion: 'springIn',
    }),
  },
});
