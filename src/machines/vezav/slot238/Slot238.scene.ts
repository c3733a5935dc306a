import { box, container, picture, scene, sparks, states } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';

export const slot238Icons = featureIconsScene({ sticky: [12] });

const whole = { size: [1136, 640], at: [0, 0] } as const;
const byDay = ['free_spins_0'];
const byNight = ['free_spins_1'];

export const slot238Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    // It stands below the reels, in the place of the common frame.
    frame: container({
      river: states(['ordinary', ...byDay, ...byNight], {
        day: box({ ...whole, shownIn: byDay }, { sun: thing('sun with face', 150, { at: [16, 70], motion: 'float' }) }),
        night: box(
          { ...whole, shownIn: byNight },
          {
            dark: picture('flat', { size: [1800, 1000], at: [-332, -180], tint: 'night', opacity: 0.75 }),
            moon: thing('full moon face', 150, { at: [16, 70], motion: 'float' }),
            stars: sparks(whole),
          },
        ),
      }).with({ ...whole, overlaps: true }),
      card: picture({ of: 'machine card' }, { size: [776, 428], at: [180, 110] }),
    }).with(whole),
  },
});
