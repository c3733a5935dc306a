import { enumOf, list, string } from '#core/records/fields';
import { get, post, restApi } from '#framework/api/pipeline/restApi';
import { ScratchCardType, ScratchCardTypeTools } from '#framework/enums/ScratchCardType';

export enum ScratchItemType {
  Coins,
  Multiplier,
}

/** A card that the player has not finished. */
export class ScratchCardModel {
  userCardId = '';
  cardType = enumOf(ScratchCardTypeTools, ScratchCardType.UNKNOWN);
  /** The art of a winner's card. The album's cards have none of their own. */
  assetKey = string();
  isWonBySpins = false;
  /** Milliseconds after which the card scratches itself. */
  autoScratchTime = 0;
  /** What the player has scratched before. */
  coins = list(Number, []);

  get isCollectiblesScratchCard() {
    return this.assetKey === undefined;
  }
}

export class ScratchCardReward {
  /** Coins or a multiplier. */
  amount = 0;
  /** What the whole card has paid, with its last square. */
  won = 0;
}

const square = (card: string, type: ScratchItemType) => ({ card, type: ScratchItemType[type] });

/** The server chooses what lies under the next square. A repeated id is booked once. */
export class ScratchCardApi extends restApi('ScratchCard', {
  getCardsAsync: get('cards', list.of(ScratchCardModel)),
  allRewardsReceivedAsync: post('all-rewards-received', Boolean, square),
  scratchAsync: post('scratch', ScratchCardReward, (card: string, type: ScratchItemType, requestGUID: string) => ({
    ...square(card, type),
    requestGUID,
  })),
  getNextMissingRewardAsync: post('next-missing-reward', ScratchCardReward, square),
}) {}
export { ScratchCardApi as IScratchCardApi };
