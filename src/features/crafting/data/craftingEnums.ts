import { enumTools } from '#core/records/enumTools';

/** The pages of the crafting screen. */
export enum CraftingPages {
  None,
  Main,
  /** Only where the player came from: the dish that was recommended on the main page. */
  MainRecommended,
  Craft,
  /** The pantry. */
  Store,
  Walkthrough,
}

/** Whether a dish can be cooked now. */
export enum CraftItemCompletionStates {
  CanNotBeCrafted,
  /** The pantry has what is missing. */
  CanBeCraftedWithBuying,
  CanBeCraftedWithoutBuying,
}

/** The pictures of a dish. Their names begin the names of the pictures. */
export enum CraftItemAssetTypes {
  Basic,
  Crafted,
}
export const CraftItemAssetTypesTools = enumTools('CraftItemAssetTypes', CraftItemAssetTypes);

/** What has brought a box. */
export enum CraftingTriggerType {
  Unknown,
  Spin,
  Purchase,
  Reward,
}
export const CraftingTriggerTypeTools = enumTools('CraftingTriggerType', CraftingTriggerType);

/** What the food frenzy counts. */
export enum CraftingMissionTypes {
  CraftAny,
  CraftOrdered,
}
export const CraftingMissionTypesTools = enumTools(
  'vezav.common.crafting.enums.CraftingMissionTypes',
  CraftingMissionTypes,
);

export enum RecommendedStates {
  Hidden,
  Shown,
}
export enum CraftingWalkthroughSteps {
  Started,
  ResourcesCollected,
}
