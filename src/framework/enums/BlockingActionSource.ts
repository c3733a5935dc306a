import { enumTools } from '#core/records/enumTools';

/** Who asks for an interruption; the queue sorts by this order. */
export enum BlockingActionSource {
  ClearActions,
  UserClick,
  AsyncPopup,
  AsyncToaster,
}
export const BlockingActionSourceTools = enumTools('BlockingActionSource', BlockingActionSource);
