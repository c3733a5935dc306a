import { button, row, scene, states, text } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

const tooltipScene = (path: string, about: string) =>
  scene({
    path,
    size: [330, 60],
    nodes: {
      bubble: row(
        { look: 'panel', size: [330, 60], gap: 6, motion: 'springIn' },
        {
          about: thing(about, 40),
          wordsText: text('You have saved 2,000,000 coins', { size: [170, 44], fontSize: 16, lines: 2 }),
          offer: states(['Hide', 'Show'], {
            unlockBtn: button().with({ tint: 'go', size: [84, 38], fontSize: 16 }),
          }).with({ size: [84, 38] }),
        },
      ),
    },
  });

export const coinBoxTooltip = tooltipScene('Tooltips/CoinBoxTooltip/scene.object', 'money bag');
export const depositBoxLockedTooltip = tooltipScene('Tooltips/DepositBoxLockedTooltip/scene.object', 'locked');
