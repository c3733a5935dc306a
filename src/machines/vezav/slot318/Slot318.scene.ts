import { scene } from '#engine/scene/contract';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';

export const slot318Scene = scene({
  path: 'slot/scene.object',
  nodes: infoTooltip('Wood feeds the fireplace. When it burns high, super free spins begin!', { about: 'wood' }),
});
