import { enumTools } from '#core/records/enumTools';

/** Keys of what is stored for the player. The stored key is the name of the member. */
export enum CloudUserSettings {
  BiParamKeys,
  Challenges2IndicatorSwipeTooltipPassed,
  DodadeVuzedezFirstTimeMinigameOpen,
  EducationalJourneyCompleted,
  FiveOakFirstTimeMinigameOpen,
  GameRoomFirstTimeOpen,
  PalaceRoomChatsShown,
  PickYourSpotsFirstTimeMinigameOpen,
  ProgressiveChestOpenMap,
  RecommendedMachinePointer,
  RecommendedMachineSetDate,
  SnapsSeenPhotos,
  SpotTheDiffFtueAnimationShown,
  SpotTheDiffFtueTutorialShown,
  SuperBonusShownInApp,
  Vurevid2LastCycleData,
  Vurevid2RaceFinalResultsShown,
  VurevidCurrentRunStartFlowShowed,
  VurevidJointTutorialShown,
}
export const CloudUserSettingsTools = enumTools('CloudUserSettings', CloudUserSettings);
