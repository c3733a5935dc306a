import { SECOND } from '#core/dates';
import { activeOffers } from '#framework/api/offers/PersonalOffersV3Api.standin';
import type { FeatureScenes } from '#test/features/scenes';

const collect = 'PurchaseSuccessfulPopup.collectBtn';
const take = (index: number) =>
  [{ press: `RollingOfferOption.${index % 2 ? 'buyBtn' : 'freeUnlocked'}`, index }, collect] as const;

export default {
  'Rolling offer': {
    allSteps: { way: [...take(0), ...take(1), ...take(2), ...take(3), 2000] },
    timeOver: {
      prepare: (player) => void Object.assign(activeOffers(player)[0]!, { endTime: player.now + 60 * SECOND }),
      way: [...take(0), 60_000],
    },
  },
} satisfies FeatureScenes;
