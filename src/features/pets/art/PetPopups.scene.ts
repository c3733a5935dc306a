import { box, button, column, holder, label, scene, states, text } from '#engine/scene/contract';
import { amount, shining, turningRays } from '#engine/scene/pieces';
import { goBtn, messageScene } from '../../common/popups/messageScene';
import { howToPlayScene } from '../../common/tutorials/howToPlayScene';

const lesson = (words: string, state: string) => ({
  words: label(words, { size: [480, 64], lines: 2, fontSize: 22, pin: 'bottom', shownIn: [state] }),
});
/** The pictures come from the server, in this order. */
export const petTutorial = howToPlayScene(
  'PetCommon/Tutorial/tutorial.object',
  {
    lessons: box(
      { size: [500, 270], flow: 'stack' },
      {
        pageHolder: holder(170, 170).with({ pin: 'top', at: [0, 10] }),
        pages: states(['Page1', 'Page2', 'Page3', 'Page4'], {
          first: box({ size: [500, 270] }, lesson('Each spin brings treats. High bets bring two!', 'Page1')),
          second: box({ size: [500, 270] }, lesson('Feed your pet. Each milestone on its bar holds a prize.', 'Page2')),
          third: box({ size: [500, 270] }, lesson('Fill the bar in time, or your pet falls back a level.', 'Page3')),
          fourth: box({ size: [500, 270] }, lesson('Rub a muddy pet: it thanks you with coins!', 'Page4')),
        }).with({ size: [500, 270], flow: 'stack' }),
      },
    ),
  },
  'Your pet',
);

export const petWashMeSummary = scene({
  path: 'PetCommon/WashMeSummary/popup.object',
  root: 'popup',
  title: 'Squeaky clean!',
  nodes: {
    body: column(
      { gap: 14 },
      {
        picture: box(
          { size: [180, 180] },
          { rays: turningRays(300), washMeSummaryBackground: holder(170, 170).with({ pin: 'center' }) },
        ),
        prize: amount('coin', 'coinsText', text('20,000', { size: [220, 48], fontSize: 38, color: 'gold' })),
        collectBtn: button().with({ size: [220, 60], fontSize: 28, tint: 'go' }),
      },
    ),
  },
});

/** What a new level means. */
export const petFeatureSummary = scene({
  path: 'PetCommon/FeatureSummary/popup.object',
  root: 'popup',
  title: 'A new level!',
  nodes: {
    body: column(
      { gap: 12 },
      {
        picture: box(
          { size: [180, 180] },
          { rays: turningRays(300), featureSummaryHolder: holder(170, 170).with({ pin: 'center' }) },
        ),
        levelText: text('Level {0}', { size: [320, 50], fontSize: 40, color: 'gold' }),
        words: label('A fresh bar, full of prizes!', { size: [420, 34], fontSize: 22 }),
        okBtn: button().with({ size: [220, 60], fontSize: 28, tint: 'go', label: 'Great!' }),
      },
    ),
  },
});

export const petCompleteFeature = messageScene('PetCommon/CompleteFeature/popup.object', {
  title: 'All grown up!',
  art: { hero: shining('graduation cap', 140) },
  buttons: { okBtn: goBtn('Hooray!') },
});

export const petLevelReset = messageScene('PetCommon/LevelReset/popup.object', {
  title: 'Time is up!',
  art: { hero: shining('alarm clock', 130) },
  buttons: { okBtn: goBtn('Try again') },
});

export const petPromotionalMilestone = messageScene('PetCommon/PromotionalMilestone/popup.object', {
  title: 'An extra prize!',
  art: { hero: shining('wrapped gift', 130) },
  buttons: { okBtn: goBtn('Show me') },
});
