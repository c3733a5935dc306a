import { type NodeContracts, scene, sparks, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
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
        [`star ${index}`]: thing('glowing star', 44, { at: [146, -12], shownIn: ['idle', 'win'], motion: 'pulse' }),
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
