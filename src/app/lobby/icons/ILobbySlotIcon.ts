import type { IconModel } from './SlotModel';

/** Shows a machine, and follows its model until it gets another one or ends. */
export interface ILobbySlotIcon {
  setModel(model: IconModel | undefined): void;
}
