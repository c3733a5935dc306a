import { scene } from '#engine/scene/contract';
import { freeFallIcons, freeFallNodes } from '../common/freeFall/FreeFall.scene';
import { randomVoice } from '../common/reels/RandomVoice.scene';

export const slot84Icons = freeFallIcons();

/** What the parrot calls out after a loud bang. */
export const voiceLines = ['Pretty apples!', 'Squawk! More!', 'Polly wants a win!', 'Boom! Boom!', 'Again! Again!'];

export const slot84Scene = scene({
  path: 'slot/scene.object',
  nodes: { ...freeFallNodes, random_voice: randomVoice(voiceLines) },
});
