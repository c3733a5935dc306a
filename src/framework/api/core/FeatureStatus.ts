import { enumTools } from '../../../core/records/enumTools';

/** State of a feature in the user info. */
export enum FeatureStatus {
  Closed,
  Open,
}
export const FeatureStatusTools = enumTools('FeatureStatus', FeatureStatus);
