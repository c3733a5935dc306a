import { enumTools } from '#core/records/enumTools';

export enum CraftingButtonStates {
  Default,
}
export const CraftingButtonStatesTools = enumTools('CraftingButtonStates', CraftingButtonStates);
