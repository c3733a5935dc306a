import { enumTools } from '#core/records/enumTools';

/** Of a milestone in a mission. */
export enum MilestoneStatuses {
  PREVIEW,
  ACTIVE,
  COMPLETED,
  REWARDED,
}
export const MilestoneStatusesTools = enumTools('MilestoneStatuses', MilestoneStatuses);
