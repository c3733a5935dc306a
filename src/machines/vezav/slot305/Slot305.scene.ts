import { button, type NodeContract, picture, scene, sparks, timed } from '#engine/scene/contract';
import { outline, turningRays } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotPanelWithSocial } from '../../framework/components/jackpots/Jackpots.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { overReels } from '../../framework/screen/scene/Slot.scene';

const cell = { size: [146, 132], pin: 'center' } as const;
const plain = featureIconsScene({ cash: [16, 17, 18, 19, 20, 21, 22, 23], sticky: [24, 25, 26] });

/** The still icons take the colour of the re-spins that run. */
function withColors([key, icon]: [string, NodeContract]): [string, NodeContract] {
  if (!key.startsWith('icon_')) return [key, icon];
  const { size, at } = icon;
  const colored = timed(
    { default: 0, green: 0, red: 0, dimmed: 0, win: 900 },
    {
      nodes: {
        [`${key}_rays`]: turningRays(210, { shownIn: ['win'] }),
        ...icon.nodes,
        [`${key}_green`]: outline(cell.size, 'go', { pin: 'center', shownIn: ['green'] }),
        [`${key}_red`]: outline(cell.size, 'stop', { pin: 'center', shownIn: ['red'] }),
        [`${key}_shade`]: picture('flat', { ...cell, tint: 'night', opacity: 0.7, shownIn: ['dimmed'] }),
        [`${key}_stars`]: sparks({ ...cell, shownIn: ['win'] }),
      },
    },
  );
  return [key, colored.with({ size, at, flow: 'stack' })];
}
export const slot305Icons = scene({
  ...plain,
  nodes: Object.fromEntries(Object.entries(plain.nodes).map(withColors)),
});

export const slot305Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanelWithSocial(['mini', 'minor', 'major']),
    icons1: overReels,
    anim_icons1: overReels,
    sticky_holder: overReels,
    ...infoTooltip(
      'Six banknotes or five giant ones stick and start re-spins. Each further one brings all three back!',
      {
        tooltipId: 'info_tooltip',
        about: 'dollar banknote',
      },
    ),
    ...infoTooltip('Ten symbols that stay win a share of the mega jackpot, which all players fill together.', {
      tooltipId: 'jackpot_tooltip',
      buttonId: 'btn_jackpot',
      about: 'trophy',
      place: 1,
    }),
    btn_jackpot: button('Up', 'Dis').with({ label: 'Mega', size: [60, 44], fontSize: 18, at: [1012, 503] }),
  },
});
