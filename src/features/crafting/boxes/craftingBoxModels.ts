export class CraftingConstants {
  /** The popup has holders for two pages. */
  static readonly MAX_ITEMS_ON_BOX_PAGE = 5;
}
/** Where the pages of a box move to. */
export enum BoxPopupState {
  Previous,
  Next,
}
export enum CraftingBoxCloseAction {
  None,
  GoToTruck,
  Close,
}
