import { scene } from '#engine/scene/contract';
import { overReels } from '../../framework/screen/scene/Slot.scene';
import { expandingWildIcons } from '../common/icons/ExpandingWild.scene';

export const slot143Icons = expandingWildIcons();

export const slot143Scene = scene({
  path: 'slot/scene.object',
  nodes: { icons1: overReels, anim_icons1: overReels },
});
