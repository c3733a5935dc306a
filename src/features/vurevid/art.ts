import { box, clipped, type NodeContracts, picture } from '#engine/scene/contract';
import type { Looks } from '#engine/scene/looks';
import { thing } from '#engine/scene/pieces';

// Decor for the scenes of the race.

/** A piece of sea below a bright sky. What floats on it stands behind the waves. */
export function sea<const N extends NodeContracts>(
  [width, height]: readonly [number, number],
  afloat: N,
  looks?: Looks,
) {
  const side = 54;
  const count = Math.ceil(width / side);
  const wave = (index: number) =>
    thing('water wave', side, { at: [Math.round((index * (width - side)) / (count - 1)), height - 40] });
  return box(
    { look: 'rim', size: [width, height], overlaps: true, ...looks },
    {
      view: picture({ of: 'strait' }, { size: [width - 8, height - 8], at: [4, 4] }),
      afloat: box({ size: [width, height], at: [0, 0] }, afloat),
      // The waves end at the rim.
      'sea front': clipped(width - 8, height - 8)
        .with({ at: [4, 4] })
        .containing({
          waves: box(
            { size: [width, height], at: [-4, -4], motion: 'float' },
            Object.fromEntries(Array.from({ length: count }, (_none, index) => [`wave${index}`, wave(index)])),
          ),
        }),
    },
  );
}
