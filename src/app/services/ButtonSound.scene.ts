import { scene, sound } from '#engine/scene/contract';

export const buttonSounds = scene({ path: 'Sounds/Buttons/sounds.object', nodes: { click: sound() } });
