import { enumTools } from '#core/records/enumTools';

/** The chapters after the last regular one are a series of rounds with prizes of their own. */
export enum PalaceChapterType {
  REGULAR,
  DESIGN,
  BONUS,
}
export const PalaceChapterTypeTools = enumTools('PalaceChapterType', PalaceChapterType);

export enum PalaceLevelType {
  /** A room. */
  Default,
  /** What closes the building at its foot and at its top. */
  Blocker,
  /** A room of a chapter that is still far away. */
  UnderConstruction,
}
export const PalaceLevelTypeTools = enumTools('PalaceLevelType', PalaceLevelType);

export enum PalaceSectionState {
  OPENED,
  LOCKED,
  COMPLETED,
}
export const PalaceSectionStateTools = enumTools('PalaceSectionState', PalaceSectionState);

/** Who moves the building to another level. */
export enum PalaceScrollSource {
  /** The buttons that lead one room up or down. */
  NavigationButtons,
  /** The palace itself, to show the player a room. */
  TargetNavigationScroll,
}
export enum PalaceSectionVisibilityChangeDirection {
  None,
  Top,
  Bottom,
}
/** What can ask for the room above or below. */
export enum PalaceNavigationCommander {
  NavigationButtons,
  PanelButtons,
}

export enum PalaceRoomItemType {
  Regular,
  Special,
  Trophy,
}
export enum PalaceBoardSpecialItemImageSize {
  Small,
  Big,
}

/** Why the strip of items takes no presses. */
export enum PalacePanelBlockingFactor {
  ItemsHidingFactor,
  BonusPanelScroll,
  ScreenControllerBlocking,
}
export enum PalaceBuildButtonBlockingFactor {
  FullUiBlocking,
}
export enum GetGoldiesBtnBlockingFactors {
  PpIsDisabled,
  BlockedWhenPalaceCompleted,
  MaxedOut,
  VisibleBlocking,
  SilentBlocking,
}

export enum PalaceTimeBonusPromoState {
  None,
  Express,
  Mega,
}
export enum PalacePPTriggerType {
  OutOfGoldies,
}

/** What the palace opens for by itself. */
export enum PalaceAutoOpenType {
  ZovodiBoxItemReceived,
  TrophyItemReceived,
}
export const PalaceAutoOpenTypeTools = enumTools('PalaceAutoOpenType', PalaceAutoOpenType);

export enum PalaceBuildAllRoomSelectionStrategy {
  CurrentRoom,
}

/** What the walkthrough points at. */
export enum PalaceWalkthroughComponent {
  StarBalance,
  BuildButton,
  ItemsPanel,
  ChapterBar,
  LeavesBar,
  TimeBonus,
}
