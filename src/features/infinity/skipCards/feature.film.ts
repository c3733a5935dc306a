import { openInfinityMission } from '#framework/api/challenges/BoardGameChallengesApi.standin';
import { intoMachine } from '#standin/features';
import type { Player } from '#standin/Player';
import type { FeatureScenes } from '#test/features/scenes';

const skip = ['CustomChallengeIndicatorScreen.iconBtn', 'CustomChallengeIndicatorScreen.skipBtn'] as const;
const collect = ['RewardsPopup.collectBtn', 6000] as const;
const openMission = (player: Player) => {
  openInfinityMission(player);
  player.push('Challenges.Created', { createdChallenges: [{ type: 'INFINITY' }] });
};

export default {
  'Skip cards': {
    threeTimes: {
      way: [
        ...intoMachine,
        ...skip,
        'SkipCardPurchasePopup.buyBtns[1]',
        'PurchaseSuccessfulPopup.collectBtn',
        ...collect,
        openMission,
        2000,
        ...skip,
        ...collect,
        openMission,
        2000,
        ...skip,
        ...collect,
      ],
    },
  },
} satisfies FeatureScenes;
