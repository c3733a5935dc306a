import { enumTools } from '#core/records/enumTools';
import { date, enumOf, int, list, map, nullable, record, string } from '#core/records/fields';
import { PaymentPageTypeTools } from '../../enums/PaymentPageType';
import { LaneType, LaneTypeTools } from '../milestones/milestoneRecords';
import { SkuReward } from '../rewards/SkuReward';

export enum PetMood {
  Regular = 0,
  Feed = 1,
  Happy = 2,
  Hungry = 3,
  Happy2 = 4,
  Happy3 = 5,
  Happy4 = 6,
}
export const PetMoodTools = enumTools('PetMood', PetMood);

export enum PetCharacterVersion {
  Undefined,
  One,
  OnePointOne,
  Two,
  Three,
}
export const PetCharacterVersionTools = enumTools('PetCharacterVersion', PetCharacterVersion);

export enum PetCharacterStatus {
  Active,
  Locked,
  Completed,
}
export const PetCharacterStatusTools = enumTools('PetCharacterStatus', PetCharacterStatus);

export class PetCharacterDto {
  level = 0;
  name = string();
  mood = enumOf(PetMoodTools, PetMood.Regular);
}

/** A pet of the valley. */
export class PetDto {
  name = string();
  level = 0;
  petVersion = string();
  status = string();

  get characterVersion(): PetCharacterVersion {
    return PetCharacterVersionTools.fromText(this.petVersion, PetCharacterVersion.Undefined);
  }

  get characterStatus(): PetCharacterStatus {
    return PetCharacterStatusTools.fromText(this.status, PetCharacterStatus.Active);
  }
}

export class PetValleyResponse {
  pets = list(PetDto);
}

export class AccessoryResponse {
  accessoryId = 0;
  /** The player owns the accessory. */
  rewarded = false;
  isEquipped = false;
  /** The text of a `PetAccessoryType`. */
  type = string();
  /** The end of the sale, for one that is sold only for a time. */
  endDate = date();
}

export class PetAccessorySetDto {
  /** The text of a `PetCharacterVersion`. */
  accessorySetVersion = string();
  accessorySetId = string();
  accessories = list(AccessoryResponse);
}

export class PetFeatureStateDto {
  featureClosed = false;
  popupShown = false;
  petLevel = 0;
}

/** The id of a prize that the pass would have given. */
export const NO_CLAIM = '00000000-0000-0000-0000-000000000000';

/** What granted goods brought, one entry for each SKU. */
export class RewardInfo {
  rewardResults = list(SkuReward);
}

/** The prize of one lane for a milestone that the pet has passed. The server has booked it. */
export class PetClaimedReward {
  id = string();
  milestoneId = string();
  laneType = enumOf(LaneTypeTools, LaneType.Default);
  /** The lane on which it is shown. */
  targetLaneType = enumOf(LaneTypeTools, LaneType.Default);
  bundleId = int();
  /** What the bundle's goods brought. For coins it is the amount, which a happy pet raises. */
  rewardInfo = record(RewardInfo);
}

/** The prizes that the player has not seen yet. */
export class PetClaimedRewardsResponse {
  rewards = list(PetClaimedReward);
}

/** The answer to a feeding. */
export class PetClubProgressData {
  /** The treats that are left. */
  treats = 0;
  level = 0;
  goal = 0;
  nextTarget = nullable(int);
  treatsLimitReached = nullable(Boolean);
  claimedRewards = list(PetClaimedReward);
}

export class PetClubProgressResponseV3 {
  /** Missing while the player has no pet. */
  petState = record(PetCharacterDto);
  featureState = record(PetFeatureStateDto);
  /** Names the milestones and the pass. */
  version = string();
  /** The level of the club. */
  level = 0;
  treats = 0;
  treatsLimitReached = false;
  /** The treats that fill the level's bar. */
  goal = 0;
  nextTarget = nullable(int);
  /** When the pet falls back a level. It is missing until the level's time runs. */
  levelEndDate = date();
  /** When the pet leaves. */
  petEndDate = date();
  isFinalRound = false;
  relegationEnabled = false;
  /** Until then each treat counts more. */
  boosterEndDate = date();
}

/** What the pet gives its player when its belly is rubbed. */
export class PetBonusModel {
  coinsAmount = 0;
  /** In milliseconds; 0 when it waits. */
  bonusAvailableIn = 0;
}

export class TreatPointsMessage {
  static readonly KEY = 'Pet.TreatPoints';

  addedTreats = 0;
  totalTreats = 0;
  source = string();
  milestoneAccessible = false;
  treatsLimitReached = false;
}

export class PetPaymentPageTriggerInfo {
  cooldown = 0;
  capLimit = 0;
}

/** Kept on the device, so that the pet does not offer its pages too often. */
export class PetPaymentPageCooldownInfo {
  petTriggerInfos = map(PaymentPageTypeTools, PetPaymentPageTriggerInfo, new Map());
  firstPurchaseDateInCycle = date();
  firstPaymentPageSeenDate = date();
}
