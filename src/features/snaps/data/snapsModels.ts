import { enumTools } from '#core/records/enumTools';
import { list } from '#core/records/fields';
import type { BetRangeDto } from '#framework/api/lobby/jackpotRecords';
import { SkuRewards } from '#framework/api/rewards/SkuRewards';
import type { PhotoType, SnapsTrailItemDto } from '#framework/api/snaps/snapsRecords';
import type { SnapsSetConfig } from './snapsConfig';

export enum SnapsPhotoOrientationType {
  Straight,
  Left,
  Right,
}
export const SnapsPhotoOrientationTypeTools = enumTools('SnapsPhotoOrientationType', SnapsPhotoOrientationType);

export interface SnapsPhotoInfo {
  readonly id: number;
  /** The player has collected it. */
  available: boolean;
  readonly type: PhotoType;
  seen: boolean;
  readonly photoName: string;
  readonly orientation: SnapsPhotoOrientationType;
  readonly rewards: SkuRewards;
}

export class SnapsSetInfo {
  constructor(
    readonly config: SnapsSetConfig,
    readonly photos: readonly SnapsPhotoInfo[],
    readonly rewards: SkuRewards,
  ) {}

  get id() {
    return this.config.setId;
  }

  get isComplete() {
    return this.photos.every(({ available }) => available);
  }
}

export class SnapsAlbumInfo {
  constructor(
    readonly title: string,
    readonly sets: readonly SnapsSetInfo[],
    readonly rewards: SkuRewards,
    readonly featureClosingTime = new Date(0),
  ) {}

  get photos(): readonly SnapsPhotoInfo[] {
    return this.sets.flatMap(({ photos }) => photos);
  }

  get isComplete(): boolean {
    return this.sets.every((set) => set.isComplete);
  }

  /** The photos that the player has collected and not looked at. */
  get newPhotosCount(): number {
    return this.photos.filter(({ available, seen }) => available && !seen).length;
  }
}

/** The player's settings hold it under `SnapsSeenPhotos`. */
export class SnapsSeenPhotosSetting {
  seenPhotoIds = list(Number, []);
}

export enum SnapsTrailItemType {
  RegularMilestone,
  SpecialMilestone,
}
const SnapsTrailItemTypeTools = enumTools('SnapsTrailItemType', SnapsTrailItemType);

/** What stands on the trail at `progress`. */
export class SnapsTrailItem {
  constructor(
    readonly type: SnapsTrailItemType,
    readonly progress: number,
    readonly rewards = new SkuRewards(),
    /** When the footprints fade; none for what stays. */
    readonly endsAt?: Date,
  ) {}

  static from({ type, progress, remainingMillis }: SnapsTrailItemDto, rewards?: SkuRewards) {
    const kind = SnapsTrailItemTypeTools.fromText(type, SnapsTrailItemType.RegularMilestone);
    const endsAt = remainingMillis > 0 ? new Date(Date.now() + remainingMillis) : undefined;
    return new SnapsTrailItem(kind, progress, rewards, endsAt);
  }
}

/** The shape of the trail. */
export class SnapsTrailInfoBase {
  readonly trailItems: readonly SnapsTrailItem[];

  constructor(
    /** The lane whose progress moves the character. */
    readonly referenceLaneId: string,
    /** The progress that one bar of the trail stands for. */
    readonly barSize = 0,
    /** From the lowest bets, at which the character walks, to the highest. */
    readonly betRanges: readonly BetRangeDto[] = [],
    trailItems: readonly SnapsTrailItem[] = [],
  ) {
    this.trailItems = trailItems.toSorted((one, other) => one.progress - other.progress);
  }
}

/** A position on the trail. */
export class SnapsLaneProgress {
  constructor(
    readonly laneId: string,
    readonly speedId = 0,
    readonly progress = 0,
  ) {}
}

/** The trail with the character on it. */
export class SnapsTrailInfo {
  constructor(
    public base: SnapsTrailInfoBase,
    public position: SnapsLaneProgress,
  ) {}
}

/** The character on the trail, and what helps it on. */
export class SnapsInfo {
  constructor(
    public progress = 0,
    public boosters = 0,
    /** The spins for which the character still runs. */
    public sprintSpins = 0,
  ) {}
}

export enum SnapsRewardKind {
  /** It belongs to the photo, or to a way without one. */
  MilestoneReward,
  SetCompletedReward,
  AlbumCompletedReward,
}
export const SnapsRewardKindTools = enumTools('SnapsRewardKind', SnapsRewardKind);

export class SnapsMilestoneReward {
  constructor(
    readonly photoId: number,
    readonly rewards: ReadonlyMap<SnapsRewardKind, SkuRewards>,
  ) {}
}

export class SnapsPickInfo {
  constructor(
    readonly trailInfo: SnapsTrailInfoBase | undefined,
    readonly milestoneReward: SnapsMilestoneReward | undefined,
  ) {}
}
/** Adds the position to which the chosen way leads. */
export class SnapsPickProgressInfo extends SnapsPickInfo {
  constructor(
    { trailInfo, milestoneReward }: SnapsPickInfo,
    readonly speedId: number,
    readonly progress: number,
  ) {
    super(trailInfo, milestoneReward);
  }
}
