import { picture, scene } from '#engine/scene/contract';
import { turningRays } from '#engine/scene/pieces';

export const winCellSize = { width: 150, height: 132 };

// Sparks are sprites here, so that any number of lit cells takes one draw.
const spark = (x: number, y: number, side: number, motion: 'blink' | 'pulse') =>
  picture('star', { tint: 'white', size: [side, side], at: [x, y], motion });

/** What lights a winning cell from behind. */
export const winCell = scene({
  path: 'SlotWinCell/cell.object',
  max: 20,
  size: [winCellSize.width, winCellSize.height],
  nodes: {
    gold: picture('tile', { tint: 'gold', size: [142, 128], pin: 'center' }),
    rays: turningRays(150, { tint: 'white' }),
    first: spark(10, 10, 18, 'blink'),
    second: spark(122, 16, 14, 'pulse'),
    third: spark(12, 102, 14, 'pulse'),
    fourth: spark(120, 98, 20, 'blink'),
  },
});
