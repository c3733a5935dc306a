import type { GamePassUserStateModel } from '#app/services/gamePass/GamePassUserStateModel';
import type { HappinessBarInfo } from '#framework/api/pets/HappinessBarInfo';
import type { PetClaimedReward, TreatPointsMessage } from '#framework/api/pets/petRecords';
import { WheelType } from '#framework/enums/WheelType';
import type { PetWalkthroughCharacterUiControl } from './character/petCharacterControls';
import { BubbleChatTriggerType } from './data/petEnums';
import type {
  PetAccessoryModel,
  PetCharacterModel,
  PetClaimedMilestoneInfoModel,
  PetClubUpdateProgressModelV3,
  PetMilestoneModel,
} from './data/petModels';

// What the parts of the pets tell each other. Those of the first group bubble up from a controller to the main page;
// the others travel over the bus.

// The walkthrough asks the page.
/** Lets the player name the pet. */
export class PetWalkthroughNameCharacterEvent {
  constructor(readonly petDefaultName = '') {}
}
/** Takes the name that is entered now. */
export class PetWalkthroughNameAcceptEvent {}
/** Puts the hatched pet on the page. */
export class PetWalkthroughShowCharacterEvent {
  constructor(readonly petCharacter?: PetWalkthroughCharacterUiControl) {}
}
export class PetWalkthroughShowUiEvent {}
export class PetWalkthroughHighlightMilestonesEvent {
  constructor(readonly showHighlight = false) {}
}
export class PetWalkthroughShowLevelRewardsEvent {}
/** Points at the level's time. */
export class PetWalkthroughTriggerHighlightEvent {
  constructor(readonly highlightOn = false) {}
}
export class PetWalkthroughSweetPassShowEvent {}
export class PetWalkthroughHappinessMeterSetProgressEvent {
  constructor(readonly progressValue = 0) {}
}
export class PetWalkthroughHappinessMeterRiseEvent {}
export class PetWalkthroughHappinessMeterFallEvent {}
export class PetWalkthroughHappinessMeterHideEvent {}
export class PetWalkthroughBonusEvent {}

// Other parts tell or ask the page.
export class PetNameChangedEvent {
  constructor(readonly name: string) {}
}
export class PetMilestoneWheelClickedEvent {
  constructor(
    readonly wheelType = WheelType.Unknown,
    /** The id of the wheel's configuration. */
    readonly wheelId = 0,
    readonly milestone?: PetMilestoneModel,
    readonly isLockedWheel = false,
  ) {}
}
/** The pet has something to say. */
export class PetBubbleChatRequest {
  constructor(
    readonly trigger: BubbleChatTriggerType,
    readonly argument?: unknown,
  ) {}
}
/** The pet gives its player coins for a rubbed belly. */
export class PetThanksEvent {
  constructor(readonly coinsAmount: number) {}
}
export class PetGamePassHookSuccessfulEvent {}
export class PetStorePopupDoneEvent {
  constructor(readonly equippedAccessories: readonly PetAccessoryModel[]) {}
}
export class PetStorePopupClosedEvent {}

// The page tells its controllers, by diving.
export class PetGamePassUserStateUpdatedDivingEvent {
  constructor(readonly userStateModel: GamePassUserStateModel | undefined) {}
}
export class PetWheelClosedDivingEvent {
  constructor(readonly wheelType: WheelType) {}
}

// The club.
export class PetProgressUpdateChangedEvent {
  constructor(readonly model: PetClubUpdateProgressModelV3) {}
}
export class TreatPointsReceivedEvent {
  constructor(readonly message: TreatPointsMessage) {}
}
export class PetLevelUpEvent {
  constructor(readonly level = 0) {}
}
/** The button in the lobby has something else to show. */
export class PetLobbyButtonUpdateEvent {}
export class PetCompletedWithErrorEvent {}
export class PetCharacterClickedEvent {
  constructor(readonly character?: PetCharacterModel) {}
}
export class GamePassSuccessfulPurchaseEvent {
  constructor(readonly claimedMilestonesInfo: readonly PetClaimedMilestoneInfoModel[] = []) {}
}
/** The pass has brought the prizes that the player had missed. */
export class PetPassHookClaimedRewardReceivedEvent {
  constructor(readonly claimedRewards: readonly PetClaimedReward[] = []) {}
}
export class ActivityChallengeReceivedEvent {
  constructor(readonly activityChallenge: HappinessBarInfo) {}
}

// The store and what the pet wears.
/** A new accessory is the pet's. */
export class PetAccessoryRewardedEvent {
  constructor(readonly accessoryId: number) {}
}
export class PetAccessoriesEquippedEvent {
  constructor(readonly accessories: readonly { readonly accessoryId: string; readonly equipped: boolean }[]) {}
}
export class PetStoreRoomItemStateEvent {
  constructor(
    readonly accessoryId = 0,
    readonly showAccessory = false,
  ) {}
}
export class PetDressingRoomItemStateEvent {
  constructor(
    readonly accessoryId = 0,
    readonly isEquipped = false,
  ) {}
}
export class PetStoreRefreshSpecialAccessoryEvent {
  constructor(readonly accessoryId: number) {}
}
export class PetAccessoryPurchaseCanceledEvent {}
export class PetAccessoryPaymentPageShowEvent {
  constructor(readonly accessoryId: number) {}
}
export class PetLoadAccessoriesEvent {}
export class PetResetAccessoriesEvent {}
export class PetGetAccessoriesEvent {}

// The wheel.
export class PetWheelRespinBuyEvent {}
export class PetWheelRespinCloseEvent {}

// The toaster and wash-me.
export class PetToasterShowEvent {}
export class PetShowWashMeToasterTreatsEvent {
  constructor(
    readonly addedTreatPoints = 0,
    readonly bubbleChatTriggerType = BubbleChatTriggerType.Undefined,
  ) {}
}
export class PetWashMeActivatedEvent {}
export class PetWashMeStartedEvent {}
export class PetShowWashMeActivationFlowEvent {}
export class PetToasterShowChangeVaultTimerAppearanceEvent {
  constructor(readonly vaultTimerShouldBeShownAsSmall = false) {}
}
export class PetWashMeShowSummaryPopupEvent {
  constructor(readonly coinsAmount = 0) {}
}

export class PetSweetPassPaymentPageAutoTriggerEvent {
  /** A player who asks for the page gets it at once; otherwise it waits for its turn. */
  constructor(readonly isAskedFor = false) {}
}

// The cave.
export class DrawPetBallsEvent {}
export class IncreaseBallsBalanceEvent {
  constructor(readonly amount: number) {}
}
export class HideCorgiBallsMilestoneEvent {}
export class CloseCorgiCaveGameEvent {}
export class HideCorgiGameEvent {}
export class CorgiGameFinishedEvent {}
