import { enumTools } from '#core/records/enumTools';

/** Look of a widget. */
export enum WidgetState {
  None,
  Active,
  Hidden,
  Maintenance,
}
export const WidgetStateTools = enumTools('WidgetState', WidgetState);
