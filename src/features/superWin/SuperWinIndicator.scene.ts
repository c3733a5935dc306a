import { column, label, picture, row, scene } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

/** Nothing to press, so it looks like the other things that are only read. */
export const superWinIndicator = scene({
  path: 'SuperWin/SlotIndicator/indicator.object',
  size: [120, 50],
  nodes: {
    mark: row(
      { look: 'pill', tint: 'night', size: [120, 46], at: [0, 2], gap: 2, padding: 0 },
      {
        crown: thing('crown', 28),
        meaning: column(
          { gap: 0 },
          {
            words: picture({ words: 'Super Win' }, { size: [82, 22] }),
            hint: label('possible here', { size: [82, 16], fontSize: 12 }),
          },
        ),
      },
    ),
  },
});
