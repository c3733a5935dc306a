import { enumTools } from '#core/records/enumTools';

/** Looks of the crafting button. */
export enum CraftingButtonStates {
  Default,
}
export const CraftingButtonStatesTools = enumTools('CraftingButtonStates', CraftingButtonStates);
