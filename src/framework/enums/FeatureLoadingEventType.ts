import { enumTools } from '#core/records/enumTools';

/** What the loading profiler measures. */
export enum FeatureLoadingEventType {
  QuestCenterBinge,
  QuestCenterDaily,
  QuestCenterChase,
  QuestCenterFlash,
  FiveOak,
  GoldenGates,
  PickYourSpots,
}
export const FeatureLoadingEventTypeTools = enumTools('FeatureLoadingEventType', FeatureLoadingEventType);
