import { holder, scene } from '#engine/scene/contract';
import { turningRays } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';

const plain = featureIconsScene({ states: { expand: 700 } });
const wild = plain.nodes.anim_2!;

/** An expanding wild has rays behind it. */
export const slot143Icons = scene({
  ...plain,
  nodes: {
    ...plain.nodes,
    anim_2: { ...wild, nodes: { expansion: turningRays(330, { pin: 'center', shownIn: ['expand'] }), ...wild.nodes } },
  },
});

const overReels = holder(...reelsBox.size).with(reelsBox);

export const slot143Scene = scene({
  path: 'slot/scene.object',
  nodes: { icons1: overReels, anim_icons1: overReels },
});
