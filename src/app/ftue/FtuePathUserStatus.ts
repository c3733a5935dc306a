import { enumTools } from '#core/records/enumTools';
import { enumOf, int, list } from '#core/records/fields';
import { SkuReward } from '#framework/api/rewards/SkuReward';
import { UserMission } from './ftueRecords';

export enum FtueMissionStatus {
  Locked = 0,
  Active = 1,
  /** The goal is reached, and the reward waits. */
  Achieved = 2,
  Completed = 3,
}
const FtueMissionStatusTools = enumTools('FtueMissionStatus', FtueMissionStatus);

export class FtuePathMission extends UserMission<FtueMissionStatus, number> {
  override status = enumOf(FtueMissionStatusTools, FtueMissionStatus.Locked);
  /** "{0}" stands for the target. */
  override description = '';
  /** For a level mission this counts the levels gained since the first, with the fraction of the current one. */
  override pathProgress = 0;
  rewards = list(SkuReward, []);
}

export class FtuePathUserStatus {
  static readonly KEY = 'Ftue.Progress';

  currentMissionIndex = int();
  isPathEnabled = false;
  missions = list(FtuePathMission, []);

  /** There is none after the last milestone. */
  get currentMission(): FtuePathMission | undefined {
    return this.missions[this.currentMissionIndex];
  }

  get currentGoalValue() {
    return this.currentMission?.target ?? 0;
  }

  get isCurrentMissionLevel() {
    return !!this.currentMission?.isLevelMission;
  }

  get lastMissionIndex() {
    return this.missions.length - 1;
  }
}
