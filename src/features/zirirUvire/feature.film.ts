import { intoMachine } from '#standin/features';
import type { FeatureScenes } from '#test/features/scenes';

export default {
  'Safe heist': {
    /** The third safe brings all of its bags, and the secret one is bought. */
    allBags: {
      prepare: (player) => player.setNextOutcome('safeHeist', 0, 1),
      way: [
        ...intoMachine,
        { spins: 1 },
        'ZirirUvireWalkthrough.okBtn',
        'ZirirUvireBoard.bagBtns[2]',
        'ZirirUvireBoardCompletePopup.collectBtn',
        'RewardsPopup.collectBtn',
        'ExtraBoardUncoveredPopup.okBtn',
        'ExtraBoardBuyPopup.buyBtn',
        'PurchaseSuccessfulPopup.collectBtn',
        'ZirirUvireBoard.bagBtns[0]',
        'ZirirUvireBoardCompletePopup.collectBtn',
        3000,
      ],
    },
  },
} satisfies FeatureScenes;
