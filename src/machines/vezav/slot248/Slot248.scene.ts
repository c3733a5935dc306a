import {
  box,
  container,
  label,
  picture,
  scene,
  series,
  sound,
  sparks,
  sprite,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { celebration, thing, turningRays } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { freeSpinsCall } from '../../framework/components/freeSpins/freeSpinsCall.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { wheelFace } from '../../framework/components/wheels/Wheels.scene';
import { overReels, reelsBox } from '../../framework/screen/scene/Slot.scene';

export const slot248Icons = featureIconsScene({ empty: [13] });

export const wheelSectors = 8;
const whole = { size: [1136, 640], at: [0, 0] } as const;
const { title, jackpot_panel } = jackpotPanel(['mini', 'minor', 'major', 'mega', 'grand']);
const strip = { size: [776, 50], at: [180, 61] } as const;
const reel = { size: [150, 396] } as const;

const tallSock = timed(
  { default: 0, transform: 800, transform_static: 0 },
  {
    nodes: {
      sock: picture(
        { of: 'machine symbol 12' },
        {
          size: [142, 380],
          pin: 'center',
          shownIn: ['transform', 'transform_static'],
          motion: 'springIn',
          movesIn: ['transform'],
        },
      ),
      stars: sparks({ ...reel, pin: 'center', shownIn: ['transform'] }),
    },
  },
).with({ ...reel, flow: 'stack' });
const cover = states(['default', 'on'], {
  cloth: picture('rim', { size: [148, 396], pin: 'center', shownIn: ['on'] }),
  back: picture('tile', { size: [134, 380], pin: 'center', tint: 'accent', shownIn: ['on'] }),
}).with({ ...reel, flow: 'stack' });
const rowOverReels = { ...reelsBox, flow: 'row', gap: 0, padding: 0 } as const;

const carriage = timed(
  { missed: 0, won: 500 },
  {
    nodes: {
      car: sprite({ of: ['railway car', 'tram car'] }, { size: [126, 126], at: [0, 30] }),
      board: picture('pill', { size: [122, 36], at: [2, 0] }),
      prize_txt: text('1,000', { size: [112, 32], at: [7, 2], fontSize: 22, color: 'gold' }),
      dusk: picture('tile', { size: [126, 40], at: [0, -2], tint: 'night', opacity: 0.6, shownIn: ['missed'] }),
      stars: sparks({ size: [126, 156], at: [0, 0], shownIn: ['won'] }),
    },
  },
).with({ size: [126, 156] });

export const slot248Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    title,
    jackpot: states(['default', 'hide', 'off'], {
      panel: container({ jackpot_panel: { ...jackpot_panel, at: [0, 0] } }).with({
        size: strip.size,
        at: [0, 0],
        shownIn: ['default'],
      }),
      sign: picture({ words: 'RE-SPINS' }, { size: [260, 50], pin: 'center', shownIn: ['hide', 'off'] }),
    }).with(strip),
    // It stands below the reels, in the place of the common frame.
    frame: container({
      journey: states(['ordinary', 'free_spins_0', 'free_spins_1'], {
        mountains: box(
          { ...whole, shownIn: ['free_spins_0'] },
          { peak: thing('snow capped mountain', 170, { at: [4, 70] }) },
        ),
        city: box(
          { ...whole, shownIn: ['free_spins_1'] },
          {
            dark: picture('flat', { size: [1800, 1000], at: [-332, -180], tint: 'night', opacity: 0.75 }),
            moon: thing('first quarter moon face', 150, { at: [14, 70] }),
          },
        ),
      }).with({ ...whole, overlaps: true }),
      card: picture({ of: 'machine card' }, { size: [776, 428], at: [180, 110] }),
      reels_bg: states(['default', 'rs'], {
        glow: picture('tile', { size: [776, 428], at: [180, 110], tint: 'stop', shownIn: ['rs'] }),
      }).with({ ...whole, overlaps: true }),
    }).with(whole),
    cover_holder: container({ covers: series('cover_{0}', 5, cover) }).with(rowOverReels),
    sock_holder: container({ socks: series('tall_sock_{0}', 5, tallSock) }).with(rowOverReels),
    respin_popup: timed(
      { default: 0, anim: 1800 },
      { nodes: { words: celebration('RE-SPINS', { pin: 'center', shownIn: ['anim'] }) } },
    ).with({ ...reelsBox, briefly: ['anim'], inFront: true }),
    free_spins_call: freeSpinsCall,
    // The train waits beside the screen.
    track: container({
      train: container({
        locomotive: thing('locomotive', 136, { at: [0, 26] }),
        carriages: series('carriage_{0}', 5, carriage),
        whistle: sound(),
      }).with({ size: [790, 160], at: [1500, 244], flow: 'row', gap: 2, padding: 0, align: 'right', overlaps: true }),
    }).with({ ...whole, overlaps: true }),
    wheel_holder: overReels,
  },
});

const levels = ['show_0', 'show_1', 'show_2'];

/** It has a bow for each level. */
export const wheelScene = scene({
  path: 'slot/popups/wheel/scene.object',
  size: reelsBox.size,
  nodes: {
    shade: picture('tile', { size: reelsBox.size, at: [0, 0], tint: 'night', opacity: 0.85 }),
    rays: turningRays(560),
    wheel: states(levels, {
      face: wheelFace(wheelSectors, 376, { pin: 'center', at: [0, 6] }),
      hint: label('UP leads to a better wheel', {
        size: [160, 60],
        at: [578, 170],
        fontSize: 20,
        lines: 2,
        shownIn: levels.slice(0, -1),
      }),
      ...Object.fromEntries(
        levels.map((level, index) => [
          `level ${index}`,
          picture(
            { words: `LEVEL ${index + 1}` },
            { size: [170, 50], at: [0, 170], shownIn: [level], motion: 'springIn' },
          ),
        ]),
      ),
    }).with({ size: reelsBox.size, at: [0, 0] }),
    prize: states(['hide', 'show'], {
      won: box(
        { look: 'pill', size: [340, 84], at: [0, 0], shownIn: ['show'], motion: 'springIn' },
        { wheel_win_txt: text('25,000', { size: [320, 70], fontSize: 54, color: 'gold', pin: 'center' }) },
      ),
    }).with({ size: [340, 84], pin: 'center' }),
  },
});
