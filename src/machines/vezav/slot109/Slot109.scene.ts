import { box, picture, scene, sound, states, timed } from '#engine/scene/contract';
import { shining, thing } from '#engine/scene/pieces';
import { iconsScene, usualIconIds } from '../../framework/reels/reels.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';

export const slot109Icons = iconsScene([...usualIconIds, 241, 1441], undefined, { 15: 4 });

export const slot109Sounds = scene({ path: 'slot/sounds.object', nodes: { light: sound() } });

const [left, top] = reelsBox.at;
const lightning = (reel: number) =>
  states(['default', 'anim'], {
    flash: picture('glow', {
      size: [260, 520],
      pin: 'center',
      tint: 'white',
      opacity: 0.7,
      shownIn: ['anim'],
      motion: 'blink',
    }),
    bolt: thing('high voltage', 190, { pin: 'center', shownIn: ['anim'], motion: ['springIn', 'pulse'] }),
  }).with({ size: [150, 396], at: [left + 150 * reel, top], flow: 'stack' });

export const slot109Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    sound: sound(),
    ...Object.fromEntries([0, 1, 2, 3, 4].map((reel) => [`lightning_${reel}`, lightning(reel)])),
    big_video: timed(
      { default: 0, anim: 1500 },
      {
        nodes: {
          screen: box(
            { look: { of: 'machine card' }, size: [450, 396], at: [0, 0], shownIn: ['anim'] },
            {
              zeus: shining('bear', 220, { pin: 'center', at: [0, -40] }),
              words: picture({ words: 'MEGA WILD' }, { size: [420, 90], pin: 'center', at: [0, 130], motion: 'pulse' }),
            },
          ),
        },
      },
    ).with({ size: [450, 396], at: [left + 150, top] }),
  },
});
