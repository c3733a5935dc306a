import { inject } from '#core/di/inject';
import { GameFeatureManager } from '../../screen/bets/GameFeatureManager';

export enum PuzzleProgressFeatureStatus {
  NotAllowed,
  Deactivated,
  MinCollectible,
  MoreCollectible,
}

/** The player has pressed the let's-play button. */
export class PuzzleProgressFeatureEventsActivated {}

/** The bet ids from which there are collectibles, more of them, and the most. */
export class PuzzleProgressBetIds {
  constructor(
    public minCollectibleBetId = 0,
    public moreCollectibleBetId = 0,
    public maxCollectibleBetId = 0,
  ) {}
}

export class PuzzleProgressFeatureActivationManager {
  constructor(
    protected readonly bets: GameFeatureManager,
    protected readonly betIds: PuzzleProgressBetIds,
  ) {}

  get status(): PuzzleProgressFeatureStatus {
    const reached = this.levels.filter((id) => id <= this.bets.betId).length;
    return Math.min(PuzzleProgressFeatureStatus.Deactivated + reached, PuzzleProgressFeatureStatus.MoreCollectible);
  }

  /** Returns -1 where no offered bet gives more. */
  getNextCollectibleLevelBetId() {
    const level = this.levels.find((id) => id > this.bets.betId) ?? Infinity;
    return this.bets.availableBets.find(({ id }) => id >= level)?.id ?? -1;
  }

  tryIncreaseFeature() {
    const betId = this.getNextCollectibleLevelBetId();
    if (betId >= 0) this.bets.setFeatureId(betId);
    return betId >= 0;
  }

  private get levels() {
    return [this.betIds.minCollectibleBetId, this.betIds.moreCollectibleBetId, this.betIds.maxCollectibleBetId];
  }
}

export class PuzzleProgressFeatureActivationFactory {
  protected readonly bets = inject(GameFeatureManager);
  protected readonly betIds = inject(PuzzleProgressBetIds);

  create() {
    return new PuzzleProgressFeatureActivationManager(this.bets, this.betIds);
  }
}
