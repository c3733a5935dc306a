import { AmountSkuData } from '#framework/api/rewards/skuData';
import { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { BagType, BagTypeTools } from '#framework/enums/BagType';
import { SafeType } from '#framework/enums/SafeType';
import { SkuId } from '#framework/enums/SkuId';
import { ZirirUvireWalkthroughType } from '#framework/enums/ZirirUvireWalkthroughType';
import { SafeState, type ZirirUvireBagDto } from './ZirirUvireApi';

/** How a safe's board, and so the map, has ended. */
export class ZirirUvireScreenResult {
  constructor(
    public boardId = 0,
    public type = SafeType.Regular,
    /** Why the board could not be played. */
    public exception?: Error,
  ) {}
}

export class ZirirUvireWalkthroughParams {
  constructor(
    readonly rewards = new SkuRewards(),
    readonly walkthroughType = ZirirUvireWalkthroughType.Map,
    readonly time?: Date,
  ) {}
}

/** The spins bring more while it runs. */
export class ZirirUvireBoosterInfo {
  readonly timeLeft: Date;

  constructor(
    readonly multiplier: number,
    duration: number,
  ) {
    this.timeLeft = new Date(duration > 0 ? Date.now() + duration : 0);
  }
}

/** A bag of a safe's board. */
export class ZirirUvireBag {
  readonly id: number;
  readonly type: BagType;
  readonly prizes: SkuRewards;

  constructor({ id, type, prizes }: ZirirUvireBagDto, rewards: ReadonlyMap<number, SkuRewards>) {
    this.id = id;
    this.type = BagTypeTools.tryParse(type) ?? BagType.Regular;
    this.prizes = rewards.get(prizes) ?? new SkuRewards();
  }

  get coinPrize() {
    return this.prizes.getRewardByType(AmountSkuData, SkuId.Coins)?.amount ?? 0;
  }
}
export class ZirirUvireSafeInfo {
  constructor(
    readonly safeId: number,
    readonly bags: readonly ZirirUvireBag[],
  ) {}
}
/** What a pick has won. */
export class ZirirUvirePickInfo {
  constructor(
    readonly bagId: number,
    readonly rewards: SkuRewards,
    readonly grandRewards: SkuRewards,
  ) {}
}

export interface SafeProgressInfo {
  readonly id: number;
  readonly type: SafeType;
  state: SafeState;
  readonly skuRewards: SkuRewards;
}

/** The code of the safe that is being cracked. */
export class ZirirUvireCodeProgress {
  constructor(
    readonly codeLength = 0,
    readonly codeValues: readonly number[] = [],
    readonly digitsTarget: readonly string[] = [],
    /** In percent. It is 0 right after a digit was cracked. */
    readonly digitProgress = 0,
  ) {}
}

export class ZirirUvireProgressInfo {
  safeInfos: readonly SafeProgressInfo[] = [];
  grandMapRewards = new SkuRewards();
  currentSafeId = 0;
  codeProgress = new ZirirUvireCodeProgress();
  boosterInfo: ZirirUvireBoosterInfo | undefined;
  endDate = new Date(0);
  timeToAlert = new Date(0);

  get isRegularSafesRobbed() {
    const regular = this.safeInfos.filter(({ type }) => type === SafeType.Regular);
    return regular.length > 0 && regular.every(({ state }) => state === SafeState.Robbed);
  }

  get isSafeReadyForOpening() {
    return this.safeInfos.some(({ state }) => state === SafeState.Opened);
  }

  get isSecretSafeNotOpened() {
    const { secretSafe } = this;
    return this.isRegularSafesRobbed && !!secretSafe && secretSafe.state !== SafeState.Robbed;
  }

  get secretSafe() {
    return this.safeInfos.find(({ type }) => type === SafeType.Secret);
  }

  setRobbedSafeSate(boardId: number) {
    const safe = this.safeInfos.find(({ id }) => id === boardId);
    if (safe) safe.state = SafeState.Robbed;
  }
}

export class ZirirUvireBoardParam {
  constructor(
    readonly progressInfo: ZirirUvireProgressInfo,
    readonly safeType = SafeType.Regular,
  ) {}
}

// Messages.

/** Opens the map: by itself, or as the player has asked. */
export class RunZirirUvireEvent {}
export class RunZirirUvireClickedEvent {}
export class ZirirUvireMapWasClosedEvent {}
/** Spins have brought the code further, or a booster has begun. */
export class ZirirUvireProgressedEvent {
  constructor(readonly progressInfo: ZirirUvireProgressInfo) {}
}
/** A new map has begun. */
export class ZirirUvireGameActivatedEvent {}
