import { intoMachine } from '#standin/features';
import type { FeatureScenes } from '#test/features/scenes';

export default {
  'Rate us': {
    fewStars: {
      way: [
        ...intoMachine,
        'SlotFooterView.spinButton',
        'LevelUpPopup.continueBtn',
        'RateUsNewPopup.stars[1]',
        'RateUsNewPopup.submitBtn',
        'RateUsFeedbackLowRatePopup.okBtn',
      ],
    },
  },
} satisfies FeatureScenes;
