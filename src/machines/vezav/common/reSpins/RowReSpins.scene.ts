import { container, type NodeContracts, picture, timed } from '#engine/scene/contract';
import type { Tint } from '#engine/scene/palette';
import { celebration, outline } from '#engine/scene/pieces';
import { CELL_SIZE } from '../../../framework/reels/engine/ReelsConfig';
import { overReels, reelsBox } from '../../../framework/screen/scene/Slot.scene';
import { animReelHolder, frameGlow, rowReelHolders } from '../reels/RowReels.scene';

/** For the machine's "slot/scene.object": what `registerSlot137Reels` needs. */
export const slot137ReelHolders: NodeContracts = {
  ...rowReelHolders(3),
  ...animReelHolder(4),
  sticky_holder: overReels,
  frame_glow: frameGlow,
};

const cell = { size: [CELL_SIZE.x, CELL_SIZE.y], at: [0, 0], flow: 'stack' } as const;
const rim = (tint: Tint) => outline([CELL_SIZE.x - 4, CELL_SIZE.y - 4], tint, { pin: 'center' });

/** The machine's icons take it: it frames the icon below it. */
export const frameIcon = (id: number, tint: Tint = 'gold'): NodeContracts => ({
  [`icon_${id}`]: container({ [`still_${id}`]: rim(tint) }).with(cell),
  [`anim_${id}`]: timed(
    { default: 0, anim: 600 },
    { nodes: { [`moving_${id}`]: rim(tint).with({ motion: 'pulse', movesIn: ['anim'] }) } },
  ).with({ ...cell, briefly: ['anim'] }),
});

/** For the machine's icons: a shadow or a light that lies over the icon below it. */
export const shadeIcon = (id: number, tint: Tint = 'black', opacity = 0.7): NodeContracts => {
  const shade = picture('tile', { size: [CELL_SIZE.x - 4, CELL_SIZE.y], pin: 'center', tint, opacity });
  return {
    [`icon_${id}`]: container({ [`still_${id}`]: shade }).with(cell),
    [`anim_${id}`]: timed({ default: 0, anim: 0 }, { nodes: { [`moving_${id}`]: shade } }).with(cell),
  };
};

/** What machine 137 and its followers cry before the first free spin. */
export const freeSpinsStart = (words: string) =>
  timed(
    { default: 0, show: 1300 },
    { nodes: { 'the cry': celebration(words, { pin: 'center', shownIn: ['show'] }) } },
  ).with({ ...reelsBox, flow: 'stack', briefly: ['show'], overlaps: true });
