import { service } from '#core/di/service';

export class CartavelStrikeUpdateAmountOfBombEvent {
  constructor(readonly regularBombRewardAmount = 0) {}
}

export class AddSkipMissionCards {
  constructor(readonly skipMissionCardsCount = 0) {}
}

export interface IInfinityChallengeRewardManager {
  updateAllRewardsAsync(force: boolean): Promise<void>;
}
// Unprovided: the infinity challenge is still to come.
export const IInfinityChallengeRewardManager = service<IInfinityChallengeRewardManager>(
  'IInfinityChallengeRewardManager',
);
