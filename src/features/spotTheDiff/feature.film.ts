import { intoMachine } from '#standin/features';
import type { FeatureScenes } from '#test/features/scenes';

const begin = [
  ...intoMachine,
  'SpotTheDiffWidget.widgetBtn',
  'SpotTheDiffTutorial.closeBtn',
  'SpotTheDiffLobbyScreen.playBtn',
] as const;

export default {
  'Spot the difference': {
    timeOver: { way: [...begin, 87_000, 6000, 'SpotTheDiffTimeOver.okBtn'] },
    /** The middle of the next picture has nothing to find. */
    wrongTouch: {
      way: [
        ...begin,
        'SpotTheDiffMainPage.rightFakeBtn',
        'RewardsPopup.collectBtn',
        3000,
        'SpotTheDiffLobbyScreen.playBtn',
        1500,
        'SpotTheDiffMainPage.rightFakeBtn',
        2000,
        'SpotTheDiffMainPage.closeBtn',
      ],
    },
  },
} satisfies FeatureScenes;
