import { container, picture, scene, series, sound, sparks, timed } from '#engine/scene/contract';
import { outline } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';

export const slot82Icons = featureIconsScene({ ids: [16, 1331, 1431, 1531, 1631] });

const light = timed(
  { default: 0, show: 900 },
  {
    nodes: {
      glow: outline([150, 396], 'gold', { pin: 'center', shownIn: ['show'], motion: 'blink' }),
      stars: sparks({ size: [150, 396], pin: 'center', shownIn: ['show'] }),
    },
  },
).with({ size: [150, 396], flow: 'stack', briefly: ['show'] });

export const slot82Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    // On a 4:3 screen the scene is taller, and the usual place lies below the top panel.
    title: picture({ of: 'machine title' }, { size: [390, 52], at: [373, 70] }),
    light_holder: container({ lights: series('stack_light_{0}', 5, light) }).with({
      ...reelsBox,
      flow: 'row',
      gap: 0,
      padding: 0,
    }),
    sound: sound(),
  },
});
