import { enumTools } from '#core/records/enumTools';

/** Order of the panels of the slot screen. */
export enum SwitchGroup {
  BoardGame,
  Contest,
  Feature,
}
export const SwitchGroupTools = enumTools('SwitchGroup', SwitchGroup);
