import { enumTools } from '#core/records/enumTools';

/** What the player does at the crafting widget. */
export enum CraftingWidgetActionType {
  GoToCrafting,
}
export const CraftingWidgetActionTypeTools = enumTools('CraftingWidgetActionType', CraftingWidgetActionType, {
  GoToCrafting: 'enter feature',
});
