import { label, picture, row, scene, timed } from '#engine/scene/contract';
import { freeFallIcons, freeFallNodes } from '../common/freeFall/FreeFall.scene';

export const slot84Icons = freeFallIcons();

/** What the parrot calls out after a loud bang. */
export const voiceLines = ['Pretty berries!', 'Squawk! More!', 'Polly wants a win!', 'Boom! Boom!', 'Again! Again!'];

const bubble = (words: string, index: number) =>
  row(
    { look: 'plate', size: [340, 72], at: [0, 0], gap: 10, shownIn: [`vo_${index}`], motion: 'springIn' },
    {
      [`parrot ${index}`]: picture({ of: 'parrot' }, { size: [60, 60] }),
      [`words ${index}`]: label(words, { size: [230, 40], fontSize: 24, color: 'gold' }),
    },
  );

export const slot84Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...freeFallNodes,
    random_voice: timed(
      { default: 0, vo_0: 900, vo_1: 900, vo_2: 900, vo_3: 900, vo_4: 900 },
      { nodes: Object.fromEntries(voiceLines.map((words, index) => [`bubble ${index}`, bubble(words, index)])) },
    ).with({ size: [340, 72], at: [398, 290], overlaps: true }),
  },
});
