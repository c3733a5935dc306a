import { container, label, picture, row, scene, series, sound, sparks, text, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { freeSpinsPanel } from '../../framework/components/counters/Counters.scene';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotWonScene } from '../../framework/components/popups/Features.scene';
import { firstJackpotCount, rapidPots } from './rapids';

export const slot240Icons = featureIconsScene();

const size = [104, 62] as const;

const pot = timed(
  { default: 0, near: 0, win: 1400 },
  {
    nodes: {
      plate: picture('card', { size, at: [0, 0] }),
      light: picture('tile', {
        size,
        at: [0, 0],
        tint: 'gold',
        shownIn: ['near', 'win'],
        motion: 'pulse',
        movesIn: ['win'],
      }),
      count: row(
        { size: [104, 30], at: [0, 2], gap: 4, padding: 0 },
        {
          rapid_count_txt: text('5', { size: [24, 28], fontSize: 24 }),
          carrot: picture({ of: 'carrot' }, { size: [28, 28] }),
        },
      ),
      back: picture('pill', { size: [98, 26], at: [3, 33] }),
      jp_txt: text('1,000', { size: [92, 24], at: [6, 34], fontSize: 19, color: 'gold' }),
      stars: sparks({ size, at: [0, 0], shownIn: ['win'] }),
    },
  },
).with({ size });

export const slot240Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    rapid_panel: container({ pots: series('rapid_{0}', rapidPots.length, pot, firstJackpotCount) }).with({
      // The pills of missions may reach down to here.
      size: [104, 356],
      at: [962, 166],
      flow: 'column',
      gap: 10,
      padding: 0,
    }),
    free_spins_counter: freeSpinsPanel('free_spins_txt'),
  },
});

export const slot240SoundsScene = scene({ path: 'slot/sounds.object', nodes: { rapid_win: sound() } });

/** Tells how many icons have won the jackpot. */
export const rapidCountScene = scene({
  path: jackpotWonScene.path,
  nodes: {
    rapids: row(
      { look: 'pill', size: [230, 60], pin: 'center', at: [0, -176], gap: 8, motion: 'springIn' },
      {
        countTxt: text('5', { fontSize: 40, size: [40, 50], color: 'gold' }),
        carrot: thing('carrot', 50),
        words: label('rapid', { fontSize: 28, size: [90, 40] }),
      },
    ),
  },
});
