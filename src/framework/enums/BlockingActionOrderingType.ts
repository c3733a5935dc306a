import { enumTools } from '#core/records/enumTools';

/** Places in the ordering list. */
export enum BlockingActionOrderingType {
  None,
  VurevidMissionStarts,
  VurevidMissionEnds,
}
export const BlockingActionOrderingTypeTools = enumTools('BlockingActionOrderingType', BlockingActionOrderingType);
