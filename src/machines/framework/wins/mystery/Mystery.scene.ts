import { picture, row, states, timed } from '#engine/scene/contract';
import { celebration } from '#engine/scene/pieces';

// Machines spread these into their own scenes.

const separator = picture('flat', { tint: 'gold', size: [4, 396] });

export const separatorsNodes = {
  separators: states(['ordinary_spins', 'free_spins'], {
    bars: row({ gap: 146, shownIn: ['free_spins'] }, { a: separator, b: separator, c: separator, d: separator }),
  }).with({ size: [750, 396], at: [193, 126] }),
};

export const mysteryNodes = {
  mystery_popup: timed(
    { hide: 0, show: 1200 },
    { nodes: { words: celebration('MYSTERY WILDS', { shownIn: ['show'] }) } },
  ).with({
    briefly: ['show'],
  }),
};
