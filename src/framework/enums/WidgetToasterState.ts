import { enumTools } from '#core/records/enumTools';

/** The card beside a widget. */
export enum WidgetToasterState {
  Closed,
  Open,
}
export const WidgetToasterStateTools = enumTools('WidgetToasterState', WidgetToasterState);
