import { enumTools } from '#core/records/enumTools';

/** The state of a feature switch. `Closed` stands for a status of the user info that is missing or unknown. */
export enum FeatureStatus {
  Closed,
  Enable,
  Disable,
}
export const FeatureStatusTools = enumTools('FeatureStatus', FeatureStatus);
