import {
  type StateLengths,
  box,
  column,
  flyingCoins,
  label,
  picture,
  row,
  scene,
  series,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { celebration } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { overReels, reelsBox } from '../../framework/screen/scene/Slot.scene';

export const slot253Icons = featureIconsScene({ cash: [16, 17, 18, 19, 20] });

const cat = (shownIn: string[], at: [number, number], side: number) =>
  picture({ of: 'leopard' }, { size: [side, side], at, shownIn, motion: ['springIn', 'float'] });

const gem = states(['default', 'anim'], {
  socket: picture({ of: 'gem stone' }, { size: [42, 42], pin: 'center', opacity: 0.3 }),
  gemGlow: picture('glow', { size: [90, 90], pin: 'center', tint: 'gold', shownIn: ['anim'] }),
  stone: picture({ of: 'gem stone' }, { size: [42, 42], pin: 'center', shownIn: ['anim'], motion: 'pulse' }),
}).with({ size: [50, 44], flow: 'stack' });

export const slot253Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanel(),
    cheetah: states(['default', 'single', 'double'], {
      // In re-spins they say what to hope for. In free spins the counter has this place.
      sign: box(
        { look: 'field', size: [160, 66], at: [0, 0], flow: 'stack', shownIn: ['double'], motion: 'springIn' },
        {
          hope: label('Each new moon or\nstar brings all\n3 re-spins back!', {
            size: [152, 60],
            fontSize: 16,
            lines: 3,
          }),
        },
      ),
      mate: cat(['double'], [56, 68], 100),
      hunter: cat(['single', 'double'], [4, 104], 140),
    }).with({ size: [160, 248], at: [966, 166], flow: 'stack' }),
    freespin_panel: states(['default', 'show'], {
      freeSpinsPlate: column(
        { look: 'panel', size: [160, 92], gap: 0, padding: 2, shownIn: ['show'], motion: 'springIn' },
        {
          freeSpinsWords: label('FREE SPINS', { fontSize: 22 }),
          freespin_count: text('6', { size: [120, 54], fontSize: 48, color: 'gold' }),
        },
      ),
    }).with({ size: [160, 92], at: [966, 140] }),
    gemsPlate: column(
      { look: 'panel', size: [160, 104], at: [966, 418], gap: 0, padding: 2 },
      {
        gemsWords: label('RE-SPINS', { fontSize: 22 }),
        gemsRow: row({ gap: 0 }, { gems: series('gem_{0}', 3, gem) }),
        gemsRule: label('Six moons or stars', { size: [150, 20], fontSize: 16 }),
      },
    ),
    frames_holder: overReels,
    reel_cover: timed(
      { off: 300, on: 1400 },
      {
        nodes: {
          shade: picture('tile', { size: reelsBox.size, pin: 'center', tint: 'black', opacity: 0.7, shownIn: ['on'] }),
          coverWords: celebration('RE-SPINS', { pin: 'center', shownIn: ['on'] }),
        },
      },
    ).with({ ...reelsBox, flow: 'stack' }),
  },
});

const reels = [0, 1, 2, 3, 4];
const frameOf = (reel: number) =>
  box(
    { size: [150, 396], at: [150 * reel, 0], flow: 'stack', shownIn: [`frame_${reel}`] },
    {
      [`light_${reel}`]: picture('glow', { size: [220, 520], pin: 'center', tint: 'gold', opacity: 0.6 }),
      [`coins_${reel}`]: flyingCoins({ size: [150, 396], pin: 'center' }),
    },
  );

/** Each frame lights one reel, while what has stuck there is counted. */
export const framesScene = scene({
  path: 'slot/frames/scene.object',
  root: 'control',
  size: reelsBox.size,
  flow: 'stack',
  states: { default: 0, ...Object.fromEntries(reels.map((reel) => [`frame_${reel}`, 0])) } as StateLengths,
  nodes: {
    ...(Object.fromEntries(reels.map((reel) => [`reel_${reel}`, frameOf(reel)])) as {}),
    words: picture(
      { words: 'MOONS AND STARS PAY!' },
      { size: [680, 100], pin: 'center', at: [0, -16], shownIn: reels.map((reel) => `frame_${reel}`) },
    ),
  },
});
