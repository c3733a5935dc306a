import { enumTools } from '#core/records/enumTools';

export enum ClubMilestoneStatus {
  /** Still ahead of the pet. */
  Future,
  Completed,
  /** The pet has passed it, and the player has seen its prize. */
  Passed,
}
export const ClubMilestoneStatusTools = enumTools('ClubMilestoneStatus', ClubMilestoneStatus, { Passed: 'SHOWN' });

export enum ClubMilestoneType {
  Regular,
  /** A milestone of a promotion, which is there for a time. */
  Temporary,
}
export const ClubMilestoneTypeTools = enumTools('ClubMilestoneType', ClubMilestoneType);

export enum FeedButtonState {
  Feed,
  BuyTreats,
  TreatsLimitReached,
  TreatsUnderLimit,
}

/** How many balls for the cave a milestone brings. */
export enum BallsMilestoneType {
  None,
  OneBall,
  TwoBalls,
  ThreeBalls,
}

/** The jackpot of a wheel's wedge. */
export enum PetJackpotType {
  Unknown,
  Regular,
  Diamond,
}
export const PetJackpotTypeTools = enumTools('PetJackpotType', PetJackpotType);

export enum PetAccessoryType {
  Regular,
  /** It changes the pet's body, and is not worn over it. */
  Body,
}
export const PetAccessoryTypeTools = enumTools('PetAccessoryType', PetAccessoryType);

export enum PetAccessoryStatus {
  Regular,
  /** It is for sale for a time. */
  Special,
  Owned,
}

export enum PetStorePageState {
  StoreRoomPage,
  DressingRoomPage,
}

/** Where the pet speaks. */
export enum PetBubbleChatType {
  General,
  Toaster,
}

/** What the pet speaks of. */
export enum BubbleChatTriggerType {
  Undefined,
  OpenMainPage,
  MainPageWashMeActive,
  MainPageGotNewAccessory,
  Purchase,
  TreatsLimitReached,
  ToasterWashMeReminder,
  FreeSpinsWithWashMeEnded,
  /** The player has rubbed its belly, and the next bonus is some time away. */
  BonusTimeLeft,
}
export const BubbleChatTriggerTypeTools = enumTools('BubbleChatTriggerType', BubbleChatTriggerType);

export enum PetAssetName {
  Pet,
  PetGirl,
}

/** The moments at which the page of the pass opens by itself. */
export enum PetSweetPassPaymentPageTriggerType {
  CloseCoinsPaymentPage,
  ReturnToLobbyFromVezav,
  Login,
  SweetPassExpired,
  Cooldown,
  CapLimit,
}
export const PetSweetPassPaymentPageTriggerTypeTools = enumTools(
  'PetSweetPassPaymentPageTriggerType',
  PetSweetPassPaymentPageTriggerType,
);
