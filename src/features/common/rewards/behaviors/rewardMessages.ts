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
// Unprovided: no server of this client gives the infinity challenge's rewards.
export const IInfinityChallengeRewardManager = service<IInfinityChallengeRewardManager>(
  'IInfinityChallengeRewardManager',
);
