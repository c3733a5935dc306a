import { enumTools } from '#core/records/enumTools';
import { enumOf, int } from '#core/records/fields';

// The tables and objects that the server publishes for each release of the album.

export class SnapsReleaseConfig {
  /** Also a part of the key under which all other art lies, and of the character's scene. */
  releaseName = '';
}

/** The entry of set 0 has the album's own title. */
export class SnapsSetConfig {
  setId = 0;
  title = '';
  leftPageLayout = '';
  rightPageLayout = '';
  setCompleteTitle = '';
}

export class SnapsPhotoConfig {
  setId = 0;
  photoId = 0;
  photoName = '';
  orientation = '';
}

export class SnapsTrailSettings {
  /** How many heights of the trail's window one bar spans. */
  visibleTrailLengthsPerBarSize = 0;
  ftPerBarSize = 0;
  /** How long the player may think before a hand points at the signs. */
  handIndicatorDelayMs = 0;
}

/** Whether the trail comes forward at these moments. */
export class SnapsTrailVisibility {
  forceShowTrailWhenFinishBar = false;
  forceShowTrailWhenCollectingPrize = false;
}

/** What the character says at a moment. */
export class SnapsBubbleChatMessage {
  constructor(
    public triggerType = '',
    public message = '',
    public parameter = 0,
  ) {}
}

/** A word that a sign at a fork of the trail may show. */
export class SnapsPickOption {
  text = '';
}
export class SnapsTrailSegmentName {
  segment = '';
}

export enum TutorialRewardType {
  None = 0,
  Set = 1,
  Album = 2,
}
const TutorialRewardTypeTools = enumTools('TutorialRewardType', TutorialRewardType);

export class SnapsTutorialPageReward {
  pageNumber = 0;
  rewardType = enumOf(TutorialRewardTypeTools, TutorialRewardType.None);
  setId = 0;
}

export class SnapsTutorialPagesConfig {
  constructor(
    readonly numberOfPages = 0,
    readonly pagesWithRewards: readonly SnapsTutorialPageReward[] = [],
  ) {}

  pageHasRewards(page: number): boolean {
    return this.getRewardConfig(page) !== undefined;
  }

  getRewardConfig(page: number): SnapsTutorialPageReward | undefined {
    return this.pagesWithRewards.find(({ pageNumber }) => pageNumber === page);
  }
}

export class SnapsReCompletePopupTexts {
  reCompletePopupLine1 = '';
  reCompletePopupLine2 = '';
  reCompletePopupButton = '';
  albumCompletePopup = '';
}

export enum SnapsPaymentPageTriggerType {
  FirstLobby = 0,
  /** The footprints have faded before the character got there. */
  ChaseLost = 1,
  /** The player has been following footprints for a while. */
  Momentum = 2,
}
export const SnapsPaymentPageTriggerTypeTools = enumTools('SnapsPaymentPageTriggerType', SnapsPaymentPageTriggerType);

export class SnapsPaymentPageTriggerConfig {
  triggerType = enumOf(SnapsPaymentPageTriggerTypeTools, SnapsPaymentPageTriggerType.FirstLobby);
  /** How long a chase lasts before the page opens. */
  secondsInMomentum = 0;
  isActiveBool = false;
  /** The calls that pass before the page opens again. */
  cooldown = int();
  getIsPersistedCooldown = false;
  cooldownKey = '';
}
