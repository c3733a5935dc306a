/** What one milestone of the team's way is for the player. */
export enum VurevidMilestoneState {
  NotActive,
  /** The milestone that comes next. */
  Target,
  /** Its reward waits. */
  Reached,
  Collected,
  /** The team has passed it while the player had scored too little. */
  NotEligible,
}
export enum VurevidMilestoneType {
  Normal,
  Final,
}
/** Who fell short when a run has ended. */
export enum VurevidMissionEndsType {
  User,
  Legion,
  Successful,
}
export enum VurevidMainScreenState {
  Undefined,
  Usual,
  MissionIsInactive,
}
export enum VurevidUserStatus {
  Regular,
  Vip,
  Consul,
}
export enum VurevidRunUpdateSource {
  ServerPull,
  Joining,
}

export enum VurevidEventStreamImpressions {
  MyVurevidScreen = 'MyVurevidScreen',
  RewardsPopup = 'RewardsPopup',
  TutorialPopup = 'TutorialPopup',
}
export enum VurevidEventStreamActions {
  HowToGetClick = 'HowToGetClick',
  InformationClick = 'InformationClick',
  RewardsClick = 'RewardsClick',
}

// The pictures of the feature's art: each group of a type is one art object.

export enum VurevidAssetsItemType {
  MAIN_SCREEN = 'MAIN_SCREEN',
  BADGES = 'BADGES',
  NEW_TUTORIAL = 'NEW_TUTORIAL',
}
export enum VurevidAssetsItemGroup {
  VIEW_BADGES = 'VIEW_BADGES',
  VIEW_BG_DIVIDER = 'VIEW_BG_DIVIDER',
  VIEW_PLAYER_TYPE = 'VIEW_PLAYER_TYPE',
  ITEMS = 'ITEMS',
}
export const VurevidAssetsItemNames = {
  THRESHOLD_DIVIDER: 'THRESHOLD_DIVIDER',
  PLAYER_TYPE_VIP: 'PLAYER_TYPE_VIP',
  PLAYER_TYPE_CONSUL: 'PLAYER_TYPE_CONSUL',
  tutorialPage: (page: number) => `PAGE_${page}`,
} as const;
