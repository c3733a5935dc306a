import { enumTools } from '#core/records/enumTools';

/** Whether the player is to be asked to rate the game. */
export enum RateStatus {
  DontNeedToShow = 0,
  NeedToShow = 1,
}
export const RateStatusTools = enumTools('RateStatus', RateStatus);

export class LevelUpEventArgs<Rewards = unknown, BoostInfo = unknown> {
  /** Set by the listener that shows the level-up, so that no other does. */
  handled = false;

  constructor(
    readonly levelRewards: Rewards,
    readonly boostLevelUpInfo: BoostInfo,
    readonly rateStatus = RateStatus.DontNeedToShow,
  ) {}
}
