import { scene } from '#engine/scene/contract';
import { spinProgressCard } from '../common/spinProgress/SpinProgress.scene';

export const slot362Scene = scene({
  path: 'slot/scene.object',
  nodes: spinProgressCard('boomerang', [962, 330]),
});
