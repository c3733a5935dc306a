import { scene } from '#engine/scene/contract';
import { jackpotPanelWithSocial } from '../../framework/components/jackpots/Jackpots.scene';

export const slot364Scene = scene({
  path: 'slot/scene.object',
  nodes: jackpotPanelWithSocial(['mini', 'minor', 'major']),
});
