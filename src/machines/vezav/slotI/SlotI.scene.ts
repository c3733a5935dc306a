import { scene } from '#engine/scene/contract';
import { bigIconsNodes, bigSymbolScene } from '../../framework/components/bigIcons/BigIcon.scene';

export const slotIScene = scene({ path: 'slot/scene.object', nodes: bigIconsNodes });

/** Each icon has a folder, and a scene there for each height of its giants. */
export const slotIBigIconScene = scene({
  ...bigSymbolScene,
  path: 'slot/icons/icon_{0}/{1}_3.object',
  args: [2, 3],
});
