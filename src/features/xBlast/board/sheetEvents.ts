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

export class PickResultBubbleEvent {
  /** The screen sets it. It settles when the prize is paid and all that follows the pick has closed. */
  outcome: Promise<void> | undefined;

  constructor(readonly pickItemModel: XBlastPickItemModel) {}
}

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
