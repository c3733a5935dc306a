import { button, column, label, picture, row, scene, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

const width = 120;
const aboutSize = [236, 50] as const;

export const superWinIndicator = scene({
  path: 'SuperWin/SlotIndicator/indicator.object',
  size: [width, 50],
  nodes: {
    markBtn: button()
      .with({ look: 'pill', tint: 'night', label: '', size: [width, 46], at: [0, 2], gap: 2, padding: 0, flow: 'row' })
      .containing({
        crown: thing('crown', 28),
        meaning: column(
          { gap: 0 },
          {
            words: picture({ words: 'Super Win' }, { size: [82, 22] }),
            hint: label('possible here', { size: [82, 16], fontSize: 12 }),
          },
        ),
      }),
    about: timed(
      { Hide: 0, Show: 4000 },
      {
        nodes: {
          bubble: row(
            { look: 'plate', size: aboutSize, padding: 6, shownIn: ['Show'] },
            {
              aboutWords: label('Bigger than a Mega Win! Any spin on this machine may bring it.', {
                size: [220, 40],
                fontSize: 15,
                lines: 2,
              }),
            },
          ),
        },
      },
    ).with({ size: aboutSize, at: [width + 6, 0], look: 'none', briefly: ['Show'], overlaps: true }),
  },
});
