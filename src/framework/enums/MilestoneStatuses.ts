import { enumTools } from '#core/records/enumTools';

/** Tells how a milestone of a mission stands. */
export enum MilestoneStatuses {
  PREVIEW,
  ACTIVE,
  COMPLETED,
  REWARDED,
}
export const MilestoneStatusesTools = enumTools('MilestoneStatuses', MilestoneStatuses);
