import { scene } from '#engine/scene/contract';
import { reelCover } from '../../framework/components/wilds/ReelCover.scene';
import { iconsScene, usualIconIds } from '../../framework/reels/reels.scene';

export const slot116Icons = iconsScene([...usualIconIds, 321, 421, 521, 1241, 1341]);

export const slot116Scene = scene({
  path: 'slot/scene.object',
  nodes: { dancer: reelCover(13, ['dance', 'static'], { moves: ['dance'] }) },
});
