import { scene } from '#engine/scene/contract';
import { freeSpinsStart } from '../common/reSpins/RowReSpins.scene';

export const slot137FamilyScene = scene({
  path: 'slot/scene.object',
  nodes: { free_spins_start: freeSpinsStart('DIVE IN!') },
});
