import { enumTools } from '#core/records/enumTools';
import { date, enumOf, int, json, list, map, nullable, string } from '#core/records/fields';
import { PaymentPageTypeTools } from '../../enums/PaymentPageType';

export enum PetMood {
  Regular,
  Feed,
  Happy,
  Hungry,
  Happy2,
  Happy3,
  Happy4,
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
  rewarded = false;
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

export class PetClubProgressData {
  treats = 0;
  level = 0;
  goal = 0;
  nextTarget = nullable(int);
  treatsLimitReached = nullable(Boolean);
  claimedRewards = list(json.any);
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
