import { label, picture, row, scene } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

/** A mark, so it looks like the other things that are only read, and not like a button. */
export const superWinIndicator = scene({
  path: 'SuperWin/SlotIndicator/indicator.object',
  size: [120, 50],
  nodes: {
    mark: row(
      { look: 'pill', size: [120, 46], at: [0, 2], gap: 4, padding: 0 },
      {
        crown: thing('crown', 28),
        words: picture('none', { size: [80, 40], flow: 'column', gap: 0, padding: 0 }),
      },
    ),
  },
});
