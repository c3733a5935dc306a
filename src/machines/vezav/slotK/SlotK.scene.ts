import { scene } from '#engine/scene/contract';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';

export const slotKScene = scene({ path: 'slot/scene.object', nodes: jackpotPanel() });
