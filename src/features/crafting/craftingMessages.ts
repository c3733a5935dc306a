import type { CraftingRecipeItem } from '#framework/api/crafting/craftingRecords';
import type { CraftingResourceItem } from '#framework/api/crafting/CraftingResourcePackage';
import { CraftingScreenSources } from '#framework/enums/CraftingScreenSources';
import type { CraftingBoxTypes } from '../common/crafting/craftingBoxes';
import { CraftingPages, CraftingTriggerType, type CraftingWalkthroughSteps } from './data/craftingEnums';
import type { CraftingChallengeState } from './data/craftingModels';

// What the parts of crafting tell each other over the bus.

/** The tutorial of the player's first dish. While the server offers it, crafting opens with it. */
export const craftingWalkthrough = 'Crafting-VarnicaFoodTrucks-Walkthrough';

// They ask for the crafting screen.

/** Opens crafting, or leads the open screen to the page. */
export class OpenCraftingRequest {
  constructor(
    readonly source = CraftingScreenSources.Unknown,
    readonly page = CraftingPages.None,
    /** The key of a dish; without one, the first dish of the first unfinished truck. */
    readonly key = 0,
    /** Nobody has pressed anything: it opens only where crafting may open by itself. */
    readonly forceOpen = false,
  ) {}
}
/** Opens crafting with the joker, wherever the player is. */
export class ActivateCraftingJokerEvent {}
/** Shows the joker on the open screen. */
export class ShowCraftingJokerEvent {}
/** Changes the page of the open screen. It throws the former page away, so a page sends it last. */
export class GoToCraftingPageEvent {
  constructor(
    public page = CraftingPages.None,
    public fromPage = CraftingPages.None,
    public craftItemKey = 0,
  ) {}
}
/** A page cannot go on. */
export class CloseCraftingWithExceptionEvent {}
/** The player has left by the close button. */
export class CraftingClosedEvent {}

// Ingredients and dishes.

export class CraftingCraftsReadyToPrepareEvent {
  constructor(readonly readyCrafts: readonly CraftingRecipeItem[]) {}
}
export class CraftingBoxReceivedEvent {
  constructor(
    readonly packageId: number,
    readonly packageType: CraftingBoxTypes,
    readonly resourceList: readonly CraftingResourceItem[],
    readonly triggerType: CraftingTriggerType,
    /** The dishes that can be cooked now and could not before. Whoever shows the box sends it on. */
    readonly craftsReadyEvent?: CraftingCraftsReadyToPrepareEvent,
  ) {}
}
/** Asks the panel beside the reels to show the box that has just arrived. */
export class CraftingSidePanelEvent {
  constructor(
    readonly packageType: CraftingBoxTypes,
    readonly boxTrigger = CraftingTriggerType.Unknown,
  ) {}
}
export class CraftingBoxOutsideMachinePopupClosedEvent {}
/** Ingredients have come while the crafting screen is open, as after a purchase. */
export class CraftingResourcesReceivedEvent {}
/** Ingredients or dishes have changed, so panel and widget look again. */
export class RefreshCurrentCraftItemEvent {}
/** The player has bought ingredients at the panel. */
export class ResourcePopupBuyFromSidePanelInsideMachine {}
export class CraftingWalkthroughPageEvent {
  constructor(readonly walkthroughStep: CraftingWalkthroughSteps) {}
}

// What runs for a time.

/** How many dishes the booster covers, and how many of them are cooked. */
export class CraftingBoosterDishes {
  totalDishes = 0;
  preparedDishes = 0;
}
export class CraftingBoosterStartedEvent extends CraftingBoosterDishes {}
export class CraftingBoosterUpdatedEvent extends CraftingBoosterDishes {}
export class CraftingBoosterExpiredEvent {}
/** The jar is full. The server has booked its coins. */
export class TipJarFinishedEvent {}
/** The player has come nearer to the end of the food frenzy. */
export class CraftingFoodFrenzyProgressEvent {
  constructor(readonly challenge: CraftingChallengeState) {}
}
