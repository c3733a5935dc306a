import type { FeatureScenes } from '#test/features/scenes';
import { buySpin } from './promotionWheel.standin';

const openChest = ['VudavEzozodPotPopup.openBtn', 'VudavEzozodPotPopup.collectBtn', 1000] as const;
const spin = [...buySpin, ...openChest] as const;

export default {
  'Promotion wheel': {
    /** Stars, a chest, experience and coins. */
    allKinds: {
      prepare: (player) => player.setNextOutcome('wheel', 2, 4, 6, 1),
      way: [...spin, ...spin, ...openChest, ...spin, ...spin],
    },
  },
} satisfies FeatureScenes;
