import {
  box,
  container,
  flyingCoins,
  holder,
  label,
  picture,
  scene,
  series,
  sound,
  sparks,
  timed,
} from '#engine/scene/contract';
import { outline, thing } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { digitCells } from '../../framework/components/jackpots/Jackpots.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';

export const slot175Icons = featureIconsScene({ sticky: [2] });

const reelSize = [reelsBox.size[0] / 5, reelsBox.size[1]] as const;
const potSize = [456, 46] as const;

/** Lava that runs down one reel. */
const border = timed(
  { default: 0, burn: 900 },
  {
    nodes: {
      lava: picture('tile', {
        size: [reelSize[0] - 6, reelSize[1]],
        at: [3, 0],
        tint: 'stop',
        opacity: 0.6,
        shownIn: ['burn'],
      }),
      upperFlame: thing('fire', 110, { at: [20, 16], motion: 'float', shownIn: ['burn'] }),
      middleFlame: thing('fire', 130, { at: [10, 130], motion: 'pulse', shownIn: ['burn'] }),
      lowerFlame: thing('fire', 110, { at: [20, 270], motion: 'float', shownIn: ['burn'] }),
    },
  },
).with({ size: reelSize });

export const slot175Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    title: picture({ of: 'machine title' }, { size: [300, 62], at: [180, 59], inFront: true }),
    jackpot: timed(
      { default: 0, win: 1500 },
      {
        nodes: {
          plate: box(
            { size: potSize, at: [0, 0], look: 'tile', tint: 'stop', motion: 'pulse', movesIn: ['win'] },
            {
              name: label('VOLCANO JACKPOT', { size: [potSize[0], 18], at: [0, 0], fontSize: 15 }),
              back: picture('pill', { size: [potSize[0] - 120, 26], at: [60, 17] }),
              ...digitCells(0, potSize[0]),
              left: thing('volcano', 42, { at: [8, 2] }),
              right: thing('volcano', 42, { at: [potSize[0] - 50, 2] }),
            },
          ),
          stars: sparks({ size: potSize, at: [0, 0], shownIn: ['win'] }),
        },
      },
    ).with({ size: potSize, at: [500, 61] }),
    reels: box(
      { ...reelsBox, flow: 'row', gap: 0, padding: 0, overlaps: true },
      { borders: series('reel_{0}', 5, border) },
    ),
    win_anim_holder: container({
      lava: timed(
        { default: 0, erupt: 1800 },
        {
          nodes: {
            mountain: thing('volcano', 300, { pin: 'center', shownIn: ['erupt'], motion: ['springIn', 'shake'] }),
            coins: flyingCoins({ size: [500, 396], pin: 'center', shownIn: ['erupt'] }),
          },
        },
      ).with({ size: reelsBox.size, at: [0, 0] }),
    }).with(reelsBox),
    frame_win_holder: holder(776, 428).with({ at: [180, 110] }),
  },
});

/** The light around the reels while a win is shown. */
export const slot175FrameWinScene = scene({
  path: 'slot/slot_frame_win_anim_cont.object',
  root: 'control',
  size: [776, 428],
  states: { hide: 0, show: 300 },
  nodes: {
    light: outline([776, 428], 'gold', { at: [0, 0], motion: 'blink' }),
    sparks: sparks({ size: [776, 428], at: [0, 0] }),
  },
});

export const slot175Sounds = scene({ path: 'slot/sounds.object', nodes: { jackpot_win_sound: sound() } });
