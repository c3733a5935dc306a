import { button, row, scene, states, text } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

/** It fills the place between the buttons beside the vault. */
const size = [200, 54] as const;
const tooltipScene = (path: string, about: string) =>
  scene({
    path,
    size,
    nodes: {
      bubble: row(
        { look: 'panel', size, gap: 4, padding: 0, motion: 'springIn' },
        {
          about: thing(about, 24),
          wordsText: text('You have saved 2,000,000 coins', { size: [98, 46], fontSize: 13, lines: 2 }),
          offer: states(['Hide', 'Show'], {
            unlockBtn: button().with({ tint: 'go', size: [62, 40], fontSize: 14, padding: 0 }),
          }).with({ size: [62, 40] }),
        },
      ),
    },
  });

export const coinBoxTooltip = tooltipScene('Tooltips/CoinBoxTooltip/scene.object', 'money bag');
export const depositBoxLockedTooltip = tooltipScene('Tooltips/DepositBoxLockedTooltip/scene.object', 'locked');
