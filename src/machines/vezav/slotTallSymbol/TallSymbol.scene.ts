import { picture, scene } from '#engine/scene/contract';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { socialJackpotNodes } from '../../framework/components/socialJackpot/SocialJackpot.scene';

export const tallSymbolIcons = featureIconsScene({ ids: [1441, 1541] });

export const tallSymbolScene = scene({
  path: 'slot/scene.object',
  nodes: { ...socialJackpotNodes, title: picture({ of: 'machine title' }, { size: [390, 62], at: [390, 60] }) },
});
