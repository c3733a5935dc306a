import { type NodeContracts, picture, scene, sparks, timed } from '#engine/scene/contract';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { miniSlotIcons, miniSlotNodes } from '../common/miniSlots/MiniSlots.scene';
import { Slot150Constants } from './Slot150Constants';

export const slot150Icons = miniSlotIcons(16, 17);

/** The light of a jackpot, over its pot. */
const topLight = (index: number): NodeContracts => ({
  [`jackpot_${index}_top`]: timed(
    { default: 0, idle: 0, dimmed: 0, win: 1500 },
    {
      nodes: {
        [`rim ${index}`]: picture('rim', {
          size: [200, 54],
          at: [-5, -4],
          tint: 'gold',
          shownIn: ['idle', 'win'],
          motion: 'blink',
        }),
        [`stars ${index}`]: sparks({ size: [188, 46], at: [0, 0], shownIn: ['win'] }),
      },
    },
  ).with({ size: [188, 46], at: [180 + 196 * (3 - index), 61] }),
});

export const slot150Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanel(),
    ...Object.assign({}, ...[0, 1, 2, 3].map(topLight)),
    ...miniSlotNodes(Slot150Constants.MAIN_SLOT_ID),
  },
});
