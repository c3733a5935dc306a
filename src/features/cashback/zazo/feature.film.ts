import { intoMachine } from '#standin/features';
import type { FeatureScenes } from '#test/features/scenes';
import { startZazo } from './zazo.standin';

const greet = [...intoMachine, 'ZazoTutorial.closeBtn', 'ZazoWelcomePopup.okBtn'] as const;

export default {
  Zazo: {
    aboutToLeave: {
      prepare: (player) => startZazo(player, [5000, 100_000], 30_000),
      way: [
        ...greet,
        25_000,
        'ZazoTeaser.zazoBtn',
        'ZazoPaymentPagePopup.buyBtn',
        'ZazoSpinPopup.spinBtn',
        'ZazoCollectPopup.collectBtn',
        4000,
      ],
    },
    withoutWins: { prepare: (player) => startZazo(player, [], 20_000), way: [...greet, 'ZazoTeaser.zazoBtn', 20_000] },
  },
} satisfies FeatureScenes;
