import { type NodeContracts, row, timed } from '#engine/scene/contract';

/** For a tooltip's scene: a bubble that fades in and out, with its pieces side by side. */
export const tooltipBubble = <const N extends NodeContracts>(
  size: readonly [width: number, height: number],
  at: readonly [x: number, y: number],
  nodes: N,
) => ({
  tooltipStates: timed(
    { Hide: 150, Show: 150 },
    { nodes: { bubble: row({ look: 'window', size, padding: 0, gap: 6 }, nodes) } },
  ).with({ size, at }),
});
