import type { SkuData, SkuUnit } from '../../api/rewards/SkuUnit';
import { ExtraPicksGameType } from '../../enums/ExtraPicksGameType';
import { NewUserBonusType } from '../../enums/NewUserBonusType';
import { SkuId } from '../../enums/SkuId';

// A waiting bonus as the feature that offers it needs it. The bonus service makes these; no server sends them.

export class BonusReference {
  bonusId = 0;
  bonusTypeId = NewUserBonusType.CONVERTER_DEFAULT_ZERO;
  /** All that it holds. */
  skuUnits: readonly SkuUnit[] = [];
}

/** A bonus that comes with a message. */
export class InboxBonus extends BonusReference {
  imageUrl: string | undefined;
  senderName: string | undefined;
  messageTemplate: string | undefined;
}
export class CollectibleInboxBonus extends InboxBonus {
  packageId = 0;
}
export class CraftingInboxBonus extends InboxBonus {
  packageId = 0;
}
export class StdCompensationTicket extends InboxBonus {}
export class CompensationCoinsBonus extends InboxBonus {
  amount = 0;
}
export class ConnectBonus extends CompensationCoinsBonus {}
export class CoinsInboxBonus extends InboxBonus {
  coinsAmout = 0;
  createdTs = 0;
}
export class PetAccessoryInboxBonus extends InboxBonus {
  petAccessoryId = 0;
  featureId: string | undefined;
}
export class GameRoomTokensInboxBonus extends InboxBonus {
  itemId = 0;
  activeTo: Date | undefined;
  title: string | undefined;
  text: string | undefined;
}
export class NewExtraPicksInboxBonus extends InboxBonus {
  pickAmount = 0;
  activeTo: Date | undefined;
  gameType = ExtraPicksGameType.None;
}
export class ReelTravelerBoosterInboxBonus extends InboxBonus {
  duration = 0;
  progressMultiplier = 0;
  feature: string | undefined;
  activeTo: Date | undefined;
}

export class AmountBonus extends BonusReference {
  amount = 0;
}
export class TreatPointsInboxBonus extends AmountBonus {}
export class SnapsBoosterInboxBonus extends AmountBonus {}
export class QuestBarPointsInboxBonus extends AmountBonus {}
export class PrizePickerBallsInboxBonus extends AmountBonus {}
export class PalaceGoldiesInboxBonus extends AmountBonus {}
export class PalaceTimeBonus extends AmountBonus {}
export class BombStrikeInboxBonus extends AmountBonus {
  skuId = SkuId.Coins;
}

export class ExtraPicksInboxBonus extends BonusReference {
  pickAmount = 0;
}
export class SnapsAnimalInboxBonus extends BonusReference {
  itemId = 0;
}
export class SkinSpinInboxBonus extends BonusReference {
  skinId = 0;
}
export class SkuBoxInboxBonus extends BonusReference {
  boxId = 0;
}

abstract class VurevidBonus extends BonusReference {
  runId: string | undefined;
  userPlace = 0;
}
export class VurevidInboxBonus extends VurevidBonus {
  legionRank = 0;
}
export class VurevidMilestoneBonus extends VurevidBonus {
  milestoneTarget = 0;
}

export class PersonalJackpotInboxBonus extends BonusReference {
  id = 0;
  skuData: SkuData | undefined;
}

export class InboxCardsCollectResult {
  constructor(readonly cardIds: readonly number[] = []) {}
}

/** The reward of a tournament, for the place at which the player has ended. */
export class TournamentRewardBonusInfo extends BonusReference {
  score = 0;
  rank = 0;
  runId = '';
  /** Names the group of places with that reward. */
  dividerName = '';
}
