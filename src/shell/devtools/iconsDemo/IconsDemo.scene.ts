import { button, column, scene, states, text } from '#engine/scene/contract';
import { bare } from '#engine/scene/pieces';

export const rewardsLinePopup = scene({
  path: 'Dev/IconsDemo/rewardsLine.object',
  root: 'popup',
  title: 'Reward Icons',
  nodes: {
    rewardsLine: bare(640, 180),
    closeBtn: button(),
  },
});

/** Its scene is named after the size of the icon. */
export const iconCell = scene({
  path: 'Dev/IconsDemo/{standard}.object',
  args: ['small'],
  root: 'layoutElement',
  max: 80,
  size: [160, 170],
  nodes: {
    cell: column(
      { look: 'tile', size: [154, 170], gap: 4 },
      {
        skuText: text('Coins', { size: [146, 26], fontSize: 15 }),
        iconHolder: bare(140, 124),
      },
    ),
  },
});

export const milestoneScaleHolder = scene({
  path: 'Dev/IconsDemo/milestoneScaleHolder.object',
  size: [640, 180],
  nodes: { HolderContainer: states(['Idle']).with({ size: [640, 180], at: [0, 0] }) },
});
