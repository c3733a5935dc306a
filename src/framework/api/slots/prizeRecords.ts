import { enumTools } from '#core/records/enumTools';
import { enumOf, json, list, nullable, string } from '#core/records/fields';
import { BetRangeDto } from '../lobby/jackpotRecords';

// What the features of a spin say about wheels, tickets, cards, jackpots and progress.

export enum WheelFeatureMode {
  DEFAULT = 0,
}
export const WheelFeatureModeTools = enumTools('WheelFeatureMode', WheelFeatureMode);

export enum PrizeType {
  COIN = 0,
  JACKPOT = 1,
  FREE_SPINS = 2,
  MULTIPLIER = 3,
}
export const PrizeTypeTools = enumTools('PrizeType', PrizeType);

export class WheelPrize {
  mystery = false;
  type = enumOf(PrizeTypeTools, PrizeType.COIN);
  value = 0;
  won = false;
}

export class ReelWheelFeature {
  betId = 0;
  wheelUpgradesCount = 0;
  reelWheelFeatureMode = enumOf(WheelFeatureModeTools, WheelFeatureMode.DEFAULT);
  wheelFeatureMessages = list(WheelPrize);
}

export class BingoCell {
  position = 0;
  value = 0;
  crossed = false;
  type = string();
}

/** The state that an event gives to its cells. */
const cellStates = new Map([
  ['ADDITIONAL_NUMBER_CHEST', 'chest_add'],
  ['DIAMOND_CELL', 'diamond_add'],
  ['INSTANT_BINGO', 'instant_add'],
  ['MARK_CELL', 'win_add'],
]);

export class BingoEventMessage {
  randomEventType = string();
  initialTicket = false;
  positions = list(Number, []);
  multiplier = 0;
  progress = 0;

  /** For the cells at `positions`; none when the event changes no cell. */
  get cellState(): string | undefined {
    return cellStates.get(this.randomEventType ?? '');
  }
}

export class FarmCardPrize {
  cardId = 0;
  prizeType = string();
  prizeValue = 0;
}

export class FarmCardMessage extends FarmCardPrize {
  cardPrice = 0;
}

export class CardUpgradeReward {
  cardId = 0;
  initialReward = 0;
  upgradedReward = 0;
}

export class FreeSpinsWithWildsItem {
  caseId = 0;
  freeSpinsAmount = 0;
  wildsAmount = 0;
}

export class JackpotPrize {
  jackpotId = 0;
  id = 0;
  amount = 0;
  coinsPrize = 0;
  type = string();
}

export class JackpotBetRanges {
  jackpotId = nullable(Number);
  bonusSeedMultiplier = 0;
  betRanges = list(BetRangeDto);
}

export class JackpotProgress {
  jackpotId = 0;
  progressBefore = 0;
  progressAfter = 0;
}

export class PrizePoolTask {
  id = 0;
  balance = 0;
  prize = 0;
  prizePool = 0;
  taskId = 0;
  taskFinished = false;
}

export class BetProgressValue {
  id = 0;
  value = 0;
  featureBet = 0;
  progressId = 0;
}

export class SubGameProgress {
  subGameId = 0;
  level = 0;
  progress = 0;
}

/** Each machine knows the form of its own. */
export class FeatureMessages {
  triggerMessage = json();
  winMessage = json();
  multiplierWinMessage = json();
}
