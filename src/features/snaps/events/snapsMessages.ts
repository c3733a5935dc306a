import type { SnapsMilestoneReward, SnapsTrailInfoBase } from '../data/snapsModels';
import type { SnapsPictureRewardRequest } from '../popups/snapsRequests';

// Each asks `SnapsFeatureEventHandler` to open something.

export class OpenSnapsAlbumEvent {}
export class OpenSnapsPaymentPageEvent {
  constructor(readonly shouldShowErrorPopUpWhenOpenFails = false) {}
}
export class OpenSnapsReCompletePopupEvent {
  /** With `displayOverAlbum` it opens at once over an open album, and does not wait for its turn. */
  constructor(readonly displayOverAlbum = false) {}
}
export class OpenSnapsTutorialEvent {}
export class OpenSnapsWalkthroughEvent {}
export class OpenSnapsPictureRewardEvent {
  constructor(readonly request: SnapsPictureRewardRequest) {}
}

/** The player has begun a new album. The states of the service are outdated by then. */
export class SnapsTrailRestarted {}
/** The walkthrough has ended, however it did. */
export class SnapsWalkthroughEnded {}

// What the server tells of the trail.

/** The character stands before a choice of ways. */
export class SnapsMilestoneReachedEvent {
  constructor(
    readonly speedId: number,
    readonly progress: number,
  ) {}
}
/** Footprints have appeared ahead. */
export class SnapsSpecialMilestoneAppearedEvent {}
abstract class SnapsSpecialMilestoneEvent {
  constructor(
    readonly trailInfo: SnapsTrailInfoBase,
    readonly progress: number,
  ) {}
}
export class SnapsSpecialMilestoneExpiredEvent extends SnapsSpecialMilestoneEvent {}
/** The character has followed the footprints to their end in time. The prize waits as a bonus. */
export class SnapsSpecialMilestoneReachedEvent extends SnapsSpecialMilestoneEvent {
  constructor(
    trailInfo: SnapsTrailInfoBase,
    progress: number,
    readonly milestoneReward: SnapsMilestoneReward,
  ) {
    super(trailInfo, progress);
  }
}
