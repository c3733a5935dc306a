import { service } from '#core/di/service';

export class CartavelStrikeUpdateAmountOfBombEvent {
  constructor(readonly regularBombRewardAmount = 0) {}
}

export class AddSkipMissionCards {
  constructor(readonly skipMissionCardsCount = 0) {}
}

export enum InfinityChallengeRewardType {
  None,
  ExpressBonus,
  DoubleGifts,
}

export interface IInfinityChallengeRewardManager {
  isRewardActive(type: InfinityChallengeRewardType): boolean;
  /** Returns when an active reward ends. */
  getRewardEndTime(type: InfinityChallengeRewardType): Date | undefined;
  updateAllRewardsAsync(force: boolean): Promise<void>;
}
// Unprovided: the infinity challenge pays its rewards at once, and no server gives those that last for a time.
export const IInfinityChallengeRewardManager = service<IInfinityChallengeRewardManager>(
  'IInfinityChallengeRewardManager',
);
