import { box, picture } from '#engine/scene/contract';
import type { Looks } from '#engine/scene/looks';

const middle = 0.5;
const low = 0.26;
const high = 0.74;
/** Where the pips of each face lie, as parts of its side. */
const pips: readonly (readonly (readonly [x: number, y: number])[])[] = [
  [[middle, middle]],
  [
    [low, low],
    [high, high],
  ],
  [
    [low, low],
    [middle, middle],
    [high, high],
  ],
  [
    [low, low],
    [high, low],
    [low, high],
    [high, high],
  ],
  [
    [low, low],
    [high, low],
    [middle, middle],
    [low, high],
    [high, high],
  ],
  [
    [low, low],
    [high, low],
    [low, middle],
    [high, middle],
    [low, high],
    [high, high],
  ],
];
export const faces = [1, 2, 3, 4, 5, 6] as const;

/** The picture of one face of a die. */
export function dieFace(value: number, side: number, looks?: Looks) {
  const pip = 0.2 * side;
  const dots = pips[value - 1]!.map(([x, y], index) => [
    `pip${index}`,
    picture('dot', { tint: 'night', size: [pip, pip], at: [x * side - pip / 2, y * side - pip / 2] }),
  ]);
  return box(
    { size: [side, side], ...looks },
    { face: picture('tile', { tint: 'white', size: [side, side], at: [0, 0] }), ...Object.fromEntries(dots) },
  );
}
