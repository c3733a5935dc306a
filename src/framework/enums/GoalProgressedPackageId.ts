import { enumTools } from '#core/records/enumTools';

/** The feature that a rule of the rule engine belongs to. */
export enum GoalProgressedPackageId {
  Unknown = 0,
  CraftingChallenge = 1,
}
export const GoalProgressedPackageIdTools = enumTools('GoalProgressedPackageId', GoalProgressedPackageId);
