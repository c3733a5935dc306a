import type { CancellationToken } from '#core/tasks/CancellationToken';
import { TaskCompletionSource } from '#core/tasks/TaskCompletionSource';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import type { SnapsAlbumInfo, SnapsRewardKind, SnapsSetInfo } from '../data/snapsModels';

/** Asks for the photo that a milestone has given to be shown, with all that it completes. */
export class SnapsPictureRewardRequest {
  /** Completes with false when the player has left before he has seen all of it. */
  readonly showPictureRewardCompletion = new TaskCompletionSource<boolean>();

  constructor(
    readonly pictureId = 0,
    readonly rewards: ReadonlyMap<SnapsRewardKind, SkuRewards> = new Map(),
    /** The prize waits as a bonus, and may have been collected before. */
    readonly isBonus = false,
    /** Once it is cancelled nobody holds back the balance any more, so the prize must not be shown again. */
    readonly token?: CancellationToken,
    /** The prize belongs to an earlier visit, so the screen may have its coins already. */
    readonly isBooked = false,
  ) {}
}

export class SnapsPictureRewardParams {
  constructor(
    readonly pictureId = 0,
    readonly rewards: ReadonlyMap<SnapsRewardKind, SkuRewards> = new Map(),
    /** Lets the player take the photo first. */
    readonly showSnapScene = false,
    readonly isBonus = false,
    readonly isBooked = false,
  ) {}
}
export class SnapsPaymentPageStageParams {
  constructor(readonly shouldShowErrorPopUpWhenOpenFails = false) {}
}
export class SnapsReCompleteStageParams {}
export class SnapsSetCompleteParams {
  constructor(
    readonly set: SnapsSetInfo,
    readonly rewards: SkuRewards,
    readonly isBooked = false,
  ) {}
}
export class SnapsAlbumCompletePopupParams {
  constructor(
    readonly album: SnapsAlbumInfo,
    readonly rewards: SkuRewards,
    readonly isBooked = false,
  ) {}
}
