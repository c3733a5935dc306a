import { enumTools } from '#core/records/enumTools';

/** State of a loader of dynamic content. */
export enum DynamicComponentLoadingStatus {
  NotStarted,
  Completed,
  NotSupported,
}
export const DynamicComponentLoadingStatusTools = enumTools(
  'DynamicComponentLoadingStatus',
  DynamicComponentLoadingStatus,
);
