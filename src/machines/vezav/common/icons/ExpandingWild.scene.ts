import { scene } from '#engine/scene/contract';
import { turningRays } from '#engine/scene/pieces';
import { type FeatureIcons, featureIconsScene } from '../../../framework/components/featureIcons.scene';

/** The icons of a machine whose wild, icon 2, expands: it has rays behind it. */
export function expandingWildIcons(icons: FeatureIcons = {}) {
  const plain = featureIconsScene({ ...icons, states: { expand: 700 } });
  const wild = plain.nodes.anim_2!;
  const expansion = turningRays(330, { pin: 'center', shownIn: ['expand'] });
  return scene({ ...plain, nodes: { ...plain.nodes, anim_2: { ...wild, nodes: { expansion, ...wild.nodes } } } });
}
