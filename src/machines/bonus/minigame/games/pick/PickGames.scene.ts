import { series } from '#engine/scene/contract';
import { board, counter, grid, pickItem } from '../../Bonus.scene';

const picksLeft = { picks: counter('Picks', 'picks_left') };

export const pickBoard = board(
  'pick/board',
  'Pick a Gift',
  'Every gift hides coins!',
  picksLeft,
  grid(4, {
    items: series(
      'item_{0}',
      12,
      pickItem({ size: [180, 106], cover: 'wrapped gift', won: { win: 'money bag' }, missed: { dim: 'coin' } }),
    ),
  }),
);
