import type { Scenes } from '#test/machines/scenes';
import { callingIcon } from './FeatureOverlay.scene';

export default {
  threeTopWilds: {
    until: ({ results: [first], bets }) =>
      bets >= 2 && first!.viewReels[0]!.filter((icon) => icon === callingIcon).length === 3,
  },
} satisfies Scenes;
