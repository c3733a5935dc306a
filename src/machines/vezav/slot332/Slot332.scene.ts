import { box, label, picture, scene, sparks, text, timed } from '#engine/scene/contract';
import type { Tint } from '#engine/scene/palette';
import { outline, thing, turningRays } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { startSlotScene } from '../../framework/components/popups/Features.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';

export const slot332Icons = featureIconsScene();

const card = [104, 190] as const;
const colors: Record<string, Tint> = { fs_green: 'go', fs_blue: 'sky', fs_red: 'stop' };
const moving = ['up', 'fly'];
const size = reelsBox.size;

/** In free spins the meter rests, and tells how many wilds rise in each of them. */
const plate = (state: string, tint: Tint, count: number) =>
  box(
    { size: [92, 84], at: [6, 98], look: 'tile', tint, shownIn: [state], motion: 'springIn' },
    {
      [`${state} count`]: label(`+${count}`, { size: [92, 44], at: [0, 4], fontSize: 38, color: 'gold' }),
      [`${state} words`]: label('each spin', { size: [92, 24], at: [0, 50], fontSize: 17 }),
    },
  );

export const slot332Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    main_indicator: timed(
      { fs_: 0, up: 500, fly: 900, fs_green: 300, fs_blue: 300, fs_red: 300 },
      {
        nodes: {
          board: picture('window', { size: card, at: [0, 0] }),
          rays: turningRays(190, { at: [0, -42], shownIn: moving }),
          sun: thing('sun with face', 84, { at: [10, 10], motion: 'pulse', movesIn: moving }),
          counter_main: text('0', { size: [92, 48], at: [6, 98], fontSize: 44, color: 'gold' }),
          words: label('of 12 wilds', { size: [92, 24], at: [6, 150], fontSize: 17 }),
          ...Object.fromEntries(
            Object.entries(colors).map(([state, tint], index) => [state, plate(state, tint, index + 1)]),
          ),
        },
      },
    ).with({ size: card, at: [962, 166], briefly: moving }),
    reel_dim_animation: timed(
      { hide: 200, anim: 400 },
      {
        nodes: {
          dusk: picture('tile', { size, at: [0, 0], tint: 'black', opacity: 0.55, shownIn: ['anim'] }),
        },
      },
    ).with(reelsBox),
    reel_glow_animation: timed(
      { hide: 200, anim: 900 },
      {
        nodes: {
          dawn: picture('glow', { size: [900, 560], pin: 'center', tint: 'gold', opacity: 0.5, shownIn: ['anim'] }),
          stars: sparks({ size, at: [0, 0], shownIn: ['anim'] }),
          rim: outline(size, 'gold', { at: [0, 0], shownIn: ['anim'] }),
        },
      },
    ).with(reelsBox),
    trigger_indicator: timed(
      { hide: 200, show: 700 },
      {
        nodes: {
          glare: turningRays(420, { shownIn: ['show'] }),
          risingSun: thing('sun with face', 170, {
            pin: 'center',
            at: [0, -40],
            shownIn: ['show'],
            motion: 'springIn',
          }),
          announcement: picture(
            { words: 'RISING WILDS' },
            { size: [520, 96], pin: 'center', at: [0, 96], shownIn: ['show'], motion: 'springIn' },
          ),
        },
      },
    ).with({ ...reelsBox, flow: 'stack' }),
  },
});

export const revevUvaraStartScene = scene({ ...startSlotScene, path: 'slot/popups/greeting/scene.object' });
