import { scene, series, sound } from '#engine/scene/contract';

export const winSounds = scene({
  path: 'slot/sounds.object',
  nodes: { cheers: series('random_win_{0}', 2, sound()), slot_start: sound(), welcom_sound: sound() },
});
