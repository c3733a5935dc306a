import { picture, scene, sound, sparks } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

/** What flies from cell to cell, and leaves a wild behind. */
export const flyingWildScene = scene({
  path: 'slot/flying_wild/scene.object',
  root: 'control',
  max: 6,
  size: [90, 90],
  flow: 'stack',
  nodes: {
    glow: picture('glow', { size: [150, 150], pin: 'center', tint: 'gold' }),
    wild: thing('machine hero', 80, { pin: 'center', motion: 'shake' }),
    stars: sparks({ size: [120, 120], pin: 'center' }),
  },
});

export const wildPlacementSounds = scene({
  path: 'slot/sounds.object',
  nodes: { icon_transition_15_sound: sound() },
});
