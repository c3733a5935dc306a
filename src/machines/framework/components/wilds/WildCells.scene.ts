import { container, picture, series, timed } from '#engine/scene/contract';
import { reelsBox } from '../../screen/scene/Slot.scene';

const cell = timed(
  { hide: 0, show: 700 },
  {
    nodes: {
      wildBurst: picture('glow', {
        size: [200, 180],
        pin: 'center',
        tint: 'gold',
        motion: 'springIn',
        shownIn: ['show'],
      }),
    },
  },
).with({ size: [150, 132], flow: 'stack', briefly: ['show'] });

/** A machine spreads it into its slot scene. The cells are numbered row by row. */
export const wildCellsNodes = {
  wild_holder: container({ wildCells: series('wild_{0}', 15, cell) }).with({ ...reelsBox, columns: 5, gap: 0 }),
};
