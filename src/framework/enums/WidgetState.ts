import { enumTools } from '#core/records/enumTools';

export enum WidgetState {
  None,
  Active,
  Hidden,
  Maintenance,
}
export const WidgetStateTools = enumTools('WidgetState', WidgetState);
