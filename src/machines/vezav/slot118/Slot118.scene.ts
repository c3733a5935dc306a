import { scene } from '#engine/scene/contract';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { miniSlotIcons, miniSlotNodes } from '../common/miniSlots/MiniSlots.scene';
import { Slot118Constants } from './Slot118Constants';

export const slot118Icons = miniSlotIcons(16);
export const slot118Scene = scene({
  path: 'slot/scene.object',
  nodes: { ...jackpotPanel(), ...miniSlotNodes(Slot118Constants.MAIN_SLOT_ID) },
});
