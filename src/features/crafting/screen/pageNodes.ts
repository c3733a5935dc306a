import { column, progress, row, text, timed } from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';

// What the main page and the page of a truck both have.

/** The bar below the top panel, and the daily quest at the right. */
export const barAndQuest = {
  milestoneBarHolder: bare(700, 110, { pin: 'top', at: [0, 50] }),
  dailyQuestsStates: timed({ Hide: 200, Show: 200 }, { nodes: { dailyQuestHolder: bare(72, 74) } }).with({
    size: [72, 74],
    pin: 'topRight',
    at: [6, 176],
    look: 'none',
    overlaps: true,
  }),
};

/** The face of the button of the tip jar. */
export const tipJar = row(
  { gap: 6, pin: 'center' },
  {
    glass: thing('jar', 46, { motion: 'float' }),
    tips: column(
      { gap: 2 },
      {
        tipJarText: text('100K / 500K', { size: [122, 24], fontSize: 18, color: 'gold' }),
        tipJarBar: progress({ size: [118, 14], tint: 'gold' }),
      },
    ),
  },
);
