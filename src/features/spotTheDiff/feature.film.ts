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
    /** The next try goes well. */
    timeOver: {
      way: [
        ...begin,
        87_000,
        3000,
        'SpotTheDiffTimeOver.okBtn',
        'SpotTheDiffLobbyScreen.playBtn',
        1500,
        'SpotTheDiffMainPage.rightFakeBtn',
        'RewardsPopup.collectBtn',
        3000,
      ],
    },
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
