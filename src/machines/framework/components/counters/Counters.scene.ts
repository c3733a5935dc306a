import { column, label, picture, row, text, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

const shown = {
  respin: 400,
  static: 0,
  show: 400,
  show_anim: 400,
  respin_recovery: 0,
  respin_update: 300,
  spend: 300,
  completed: 400,
};

/** A counter to the left of the reels, with the states of all name conventions. It is hidden at first. */
export const counterPanel = (words: string, textId = 'respin_txt') =>
  timed(
    { default: 0, hide: 0, hide_anim: 0, ...shown },
    {
      nodes: {
        board: column(
          { look: 'window', size: [150, 150], pin: 'center', gap: 0, shownIn: Object.keys(shown) },
          {
            caption: picture({ words }, { size: [134, 40] }),
            [textId]: text('3', {
              fontSize: 72,
              color: 'gold',
              size: [120, 84],
              motion: 'springIn',
              movesIn: ['respin_update', 'spend'],
            }),
          },
        ),
      },
    },
  ).with({ size: [150, 150], at: [18, 290] });

const info = (feature: string, of: string, words: string) =>
  row(
    { pin: 'center', gap: 8, shownIn: [`${feature}_static`, `${feature}_anim`] },
    { art: thing(of, 40), words: label(words, { fontSize: 20 }) },
  );

/** For `FeatureInfoPanel`. */
export const featureInfoPanel = timed(
  { respin_static: 0, respin_anim: 300, freespin_static: 0, freespin_anim: 300, bonus_static: 0, bonus_anim: 300 },
  {
    nodes: {
      reSpins: info('respin', 'coin', 'Collect them for re-spins'),
      freeSpins: info('freespin', 'machine emblem', 'Three win free spins'),
      bonus: info('bonus', 'wrapped gift', 'Three open the bonus'),
    },
  },
).with({ look: 'pill', size: [360, 44], at: [388, 506] });
