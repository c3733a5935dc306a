import { timed } from '#engine/scene/contract';
import { celebration } from '#engine/scene/pieces';
import { reelsBox } from '../../screen/scene/Slot.scene';

/** Tells of the first free spins and of further ones over the reels, where these begin without a popup. */
export const freeSpinsCall = timed(
  { default: 0, show: 1600, more: 1600 },
  {
    nodes: {
      words: celebration('FREE SPINS', { pin: 'center', shownIn: ['show'] }),
      further: celebration('EXTRA SPINS', { pin: 'center', shownIn: ['more'] }),
    },
  },
).with({ ...reelsBox, briefly: ['show', 'more'] });
