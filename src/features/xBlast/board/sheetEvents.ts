import type { XBlastAssetsProvider } from '../XBlastAssetsProvider';
import type { XBlastBoardModel, XBlastPickItemModel } from '../xBlastModels';
import type { XBlastGameSheetUiControl } from './XBlastGameSheetUiControl';

export class XBlastControllersParameters {
  constructor(
    readonly view: XBlastGameSheetUiControl,
    readonly boardModel: XBlastBoardModel,
    readonly assetsProvider: XBlastAssetsProvider,
  ) {}
}

class PickBubbleEvent {
  /** The screen sets it. It settles when all that it shows has closed. */
  outcome: Promise<void> | undefined;

  constructor(
    readonly pickItemModel: XBlastPickItemModel,
    /** After a lost answer the balance may have the coins already. */
    readonly isBooked: boolean,
  ) {}
}
/** An item is uncovered. The screen tells what it has won, unless the item does. */
export class PickUncoveredBubbleEvent extends PickBubbleEvent {}
/** The player knows what the pick has won. */
export class PickSeenBubbleEvent extends PickBubbleEvent {}

/** Dives to the parts of the screen, with the next board. */
export class SheetTransitionStartEvent {
  constructor(readonly parameters: XBlastControllersParameters) {}
}

/** The player has picks again. */
export class RefreshExtraPickEvent {}

/** Dives when all that follows a pick has been shown. */
export class HidePickBenefitsEvent {}

/** The player wants to pick and has none left. */
export class OutOfPicksEvent {}
