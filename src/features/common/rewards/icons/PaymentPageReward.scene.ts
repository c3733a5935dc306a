import { picture, scene, scroll, states } from '#engine/scene/contract';

export const ROW_HEIGHT = 84;
export const ROW_GAP = 10;
export const PADDING = 12;
const heightOf = (rows: number) => rows * (ROW_HEIGHT + ROW_GAP) - ROW_GAP + 2 * PADDING;
const frame = <const State extends string>(rows: number, state: State) =>
  picture('panel', { size: [354, heightOf(rows)], at: [0, 0], shownIn: [state] });

export const paymentPageRewardTooltip = scene({
  path: 'Tooltips/PaymentPageReward/scene.object',
  max: 8,
  size: [354, heightOf(3)],
  nodes: {
    tooltipStates: states(['Hide', 'Show'], {
      frameStates: states(['OneRow', 'TwoRows', 'ThreeRows'], {
        small: frame(1, 'OneRow'),
        medium: frame(2, 'TwoRows'),
        large: frame(3, 'ThreeRows'),
      }),
      rows: scroll({ size: [330, heightOf(3) - 2 * PADDING], look: 'none', at: [PADDING, PADDING] }),
    }),
  },
});

export const paymentPageRewardDivider = scene({
  path: 'Tooltips/PaymentPageReward/divider.object',
  root: 'layoutElement',
  max: 30,
  size: [330, 2],
  nodes: { line: picture('flat', { tint: 'raised', size: [330, 2], at: [0, 0] }) },
});
