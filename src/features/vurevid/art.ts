import { box, type NodeContracts, picture } from '#engine/scene/contract';
import type { Looks } from '#engine/scene/looks';
import { thing } from '#engine/scene/pieces';

// Decor for the scenes of the race.

/** The colour of the sea. */
export const seaTint = { of: 'Vurevid' } as const;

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
    { look: 'card', tint: seaTint, size: [width, height], overlaps: true, ...looks },
    {
      sun: thing('sun', 58, { pin: 'topRight', at: [24, 14], motion: 'turn' }),
      cloud: thing('cloud', 70, { pin: 'topLeft', at: [20, 12], opacity: 0.85, motion: 'float' }),
      glow: picture('glow', { size: [width / 2, height / 2], pin: 'center', opacity: 0.6 }),
      afloat: box({ size: [width, height], at: [0, 0] }, afloat),
      waves: box(
        { size: [width, height], at: [0, 0], motion: 'float' },
        Object.fromEntries(Array.from({ length: count }, (_none, index) => [`wave${index}`, wave(index)])),
      ),
    },
  );
}
