import { enumTools } from '#core/records/enumTools';
import { list, nullable, record, string } from '#core/records/fields';
import { StepRewardBundle } from '../rewards/rewardRecords';

export class CollectiblesSettings {
  collectiblesTimerCountdown = 0;
  collectiblesOpensFromLevel = 0;
  collectiblesLobbyVideoUrl = string();
  /** The address of the always-win machine's page. */
  awmLandingPageUrl = string();
}

export class CollectiblesUserCard {
  id = 0;
  count = 0;
  isNew = false;
}

export class CollectiblesUserSet {
  id = 0;
  cards = list(CollectiblesUserCard);
}

/** The player's album. */
export class CollectiblesUserState {
  id = 0;
  sets = list(CollectiblesUserSet);
  activeGroups = list(Number);
  restartCount = 0;
  startTs = 0;
}

export class CollectiblesSetInfo {
  id = 0;
  reward = 0;
  expiredReward = 0;
}

export class CollectiblesSetGroup extends CollectiblesSetInfo {
  sets = list(CollectiblesSetInfo);
  featureId = 0;
}

export enum PowerItemStatusType {
  None = 0,
  Gold = 1,
  Diamond = 2,
}
export const PowerItemStatusTypeTools = enumTools('PowerItemStatusType', PowerItemStatusType);

/** A card that grows with each further copy: `count` of `goal`. */
export class PowerItemInfo {
  cardId = 0;
  count = 0;
  goal = 0;
  goalStatus = string();
  milestoneType = nullable(PowerItemStatusTypeTools);
  bundleId = 0;
}

export class StarCardInfo {
  cardId = 0;
  starsMultiplier = 0;
  nextShuffleCost = 0;
}

export class CardPackageResultDto {
  cardIds = list(Number);
  newCards = list(Number);
  cardPackageId = 0;
  requestId = string();
  jokerAvailable = false;
}

/** The cards of a grant, and the sets, groups and albums that they have completed. */
export class CollectiblesPayload {
  static readonly KEY = 'Collectibles.Received';

  albumPayloads = list(CollectiblesSetInfo);
  finishedSetGroups = list(CollectiblesSetGroup);
  setPayloads = list(CollectiblesSetInfo);
  cardPayload = record(CardPackageResultDto);
  /** The power items that have reached a milestone. */
  powerItems = list(PowerItemInfo);
  triggerType = string();
  requestId = string();
}

export class BingoCardCell {
  cellId = 0;
  rarity = nullable(Number);
  cardId = nullable(Number);
  bundleId = nullable(Number);
  /** The lines that run through the cell. */
  bingoLines = list(list.of(Number));
}

export class BingoDaubResult {
  cellId = 0;
  cardId = 0;
  /** Each as its cells. */
  completedBingoLines = list(list.of(Number));
  daubRewardResult = record(StepRewardBundle);
}
