import {
  container,
  type NodeContract,
  type NodeContracts,
  picture,
  scene,
  series,
  sound,
  timed,
} from '#engine/scene/contract';
import { CELL_SIZE } from './engine/ReelsConfig';

const cell = { size: [CELL_SIZE.x, CELL_SIZE.y], at: [0, 0], flow: 'stack' } as const;
const reel = { size: [CELL_SIZE.x, 3 * CELL_SIZE.y], at: [0, 0], flow: 'stack' } as const;

/**
 * The icons of a machine: "icon_" with the id is the still one, and "anim_" the one that plays `states`. A machine
 * with further ids or animations exports its own. An id above 99 is the `complexIndex` of a super symbol.
 * `heights` is for tall icons that only lie over the reels, and so hang from their upper cell.
 */
export function iconsScene(
  ids: readonly number[],
  states: Readonly<Record<string, number>> = { anim: 1000 },
  heights: Readonly<Record<number, number>> = {},
) {
  const names = Object.keys(states);
  const nodes = ids.flatMap((id): [string, NodeContract][] => {
    const [icon, lines, reels] =
      id > 99 ? [Math.floor(id / 100), Math.floor(id / 10) % 10, id % 10] : [id, heights[id] ?? 1, 1];
    const box = { ...cell, size: [reels * CELL_SIZE.x, lines * CELL_SIZE.y] } as const;
    const symbol = picture(
      { of: `machine symbol ${icon}` },
      { size: [box.size[0] - 18, box.size[1] - 8], pin: 'center' },
    );
    const pulsing = symbol.with({ motion: 'pulse', movesIn: names });
    return [
      [`icon_${id}`, container({ [`still_${id}`]: symbol }).with(box)],
      [
        `anim_${id}`,
        timed({ default: 0, ...states }, { nodes: { [`moving_${id}`]: pulsing } }).with({ ...box, briefly: names }),
      ],
    ];
  });
  return scene({ path: 'slot/icons.object', flow: 'stack', nodes: Object.fromEntries(nodes) });
}

export const usualIconIds = Array.from({ length: 16 }, (_, id) => id);
export const usualIconsScene = iconsScene(usualIconIds);

const overReel = (width: number, more = 0) => ({ size: [width, reel.size[1] + more], pin: 'center' }) as const;
const edge = (pin: 'left' | 'right') => picture('glow', { ...overReel(56, 120), tint: 'gold', pin, at: [-25, 0] });
const anticipator = (nodes: NodeContracts) =>
  timed({ default: 0, anim: 1000 }, { nodes }).with({ ...reel, briefly: ['anim'] });

/** What an anticipated reel shows over and behind its icons, by group. */
export const anticipatorsScene = scene({
  path: 'slot/anticipators.object',
  flow: 'stack',
  nodes: {
    anticipator_bg_0: anticipator({
      rim: picture('rim', overReel(148)),
      // It is dark, so that golden scatters stand out.
      back: picture('tile', { ...overReel(132, -16), tint: 'raised' }),
      light: picture('glow', { ...overReel(144, 240), tint: 'accent', motion: 'blink', movesIn: ['anim'] }),
    }),
    anticipator_0: anticipator({
      left: edge('left'),
      right: edge('right'),
    }),
  },
});

export const reelSoundsScene = scene({
  path: 'slot/sounds.object',
  nodes: {
    reels_spin_1: sound(),
    reel_stop: sound(),
    win: sound(),
    anticipators: series('anticipator_{0}', 5, sound()),
  },
});
