import { button, row, scene, states, text } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

/** As narrow as it can be, since it opens over the jackpots of a machine. */
const size = [232, 56] as const;
const tooltipScene = (path: string, about: string) =>
  scene({
    path,
    size,
    nodes: {
      bubble: row(
        { look: 'panel', size, gap: 6, padding: 0, motion: 'springIn' },
        {
          about: thing(about, 30),
          wordsText: text('You have saved 2,000,000 coins', { size: [104, 48], fontSize: 14, lines: 2 }),
          offer: states(['Hide', 'Show'], {
            unlockBtn: button().with({ tint: 'go', size: [72, 40], fontSize: 15, padding: 0 }),
          }).with({ size: [72, 40] }),
        },
      ),
    },
  });

export const coinBoxTooltip = tooltipScene('Tooltips/CoinBoxTooltip/scene.object', 'money bag');
export const depositBoxLockedTooltip = tooltipScene('Tooltips/DepositBoxLockedTooltip/scene.object', 'locked');
