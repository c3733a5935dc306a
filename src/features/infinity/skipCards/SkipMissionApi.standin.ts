import {
  infinityChallengeOf,
  moveMission,
  openInfinityMission,
} from '#framework/api/challenges/BoardGameChallengesApi.standin';
import { skipCards } from '#framework/api/challenges/SkipCardApi.standin';
import type { Unit } from '#framework/api/rewards/BundlesApi.standin';
import { PaymentType } from '#framework/enums/PaymentType';
import { SkuId } from '#framework/enums/SkuId';
import { answers, ErrorCodes, refuse } from '#standin/answers';
import { intoMachine, playable } from '#standin/features';
import { paymentPage } from '../../common/payments/pages/PaymentPageApi.standin';
import { SkipMissionApi } from './SkipMissionApi';

const cards = (skipAmount: number): Unit => ({
  skuId: SkuId.SkipMissionCard,
  skuData: { skipAmount } as Unit['skuData'],
});

export default [
  answers(SkipMissionApi, {
    useSkipMissionCard: ({ missionId }, player) => {
      const mission = infinityChallengeOf(player).missions.find(({ id }) => id === Number(missionId));
      const held = player.state(skipCards);
      if (!mission || mission.achieved) return refuse(ErrorCodes.CONFLICT, 'the mission is not open');
      if (held.rewardedCardCount > 0) held.rewardedCardCount--;
      else if (held.boughtCardCount > 0) held.boughtCardCount--;
      else return refuse(ErrorCodes.CONFLICT, 'the player has no card');
      moveMission(player, infinityChallengeOf, mission, mission.value);
      return undefined;
    },
  }),
  paymentPage({ sells: PaymentType.SkipMissionCard }, [
    [0.99, cards(1)],
    [2.99, cards(5)],
    [4.99, cards(10)],
  ]),
  playable({
    name: 'Skip cards',
    level: 18,
    where:
      'While the infinity board has an open mission, press the target beside the experience in any machine until a button "Skip it" comes.',
    way: [
      ...intoMachine,
      'CustomChallengeIndicatorScreen.iconBtn',
      'CustomChallengeIndicatorScreen.skipBtn',
      'SkipCardPurchasePopup.buyBtns[0]',
      'PurchaseSuccessfulPopup.collectBtn',
    ],
    needs: ['Missions'],
    switches: [],
    show: (player) => {
      openInfinityMission(player);
      Object.assign(player.state(skipCards), { boughtCardCount: 0, rewardedCardCount: 0 });
    },
  }),
];
