import { picture, scene } from '#engine/scene/contract';

export const superWinIndicator = scene({
  path: 'SuperWin/SlotIndicator/indicator.object',
  size: [120, 50],
  nodes: {
    plate: picture('tile', { size: [120, 46], at: [0, 2] }),
    words: picture({ words: 'Super Win' }, { size: [108, 26], at: [6, 12] }),
  },
});
