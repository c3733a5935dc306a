import { scene } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { tabButtonScene } from '../../common/bottomPanel/TabButton.scene';

export const craftingTabButton = tabButtonScene('CraftingCommon/TabButton/button.object', 'pot of food', 'Kitchen');

/** On the icon of a machine that brings more ingredients. */
export const craftingBadge = scene({
  path: 'CraftingCommon/Badge/badge.object',
  max: 60,
  size: [44, 44],
  nodes: { pot: thing('pot of food', 44) },
});
