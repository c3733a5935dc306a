import { inject } from '#core/di/inject';
import { json, list, record, string } from '#core/records/fields';
import { UserLevelInfo as UserLevelInfoDto } from '#framework/api/profile/profileRecords';
import { IUserScoreApi } from '#framework/api/profile/UserScoreApi';
import { MultiplierData } from '#framework/api/slots/SpinRequest';

export class ExtraWinInfoDto {
  winType = string();
  machineId = 0;
  requestGUID = string();
}
export class RewardInfoDto {
  originalReward = 0;
  totalReward = 0;
  userCoinsBalance = 0;
  multipliers = list(MultiplierData);
}
export class LevelUpInfoDto {
  levelUp = false;
  expMultiplier = 0;
  userLevelInfo = record(UserLevelInfoDto);
  rewardsInfo = record(RewardInfoDto);
  levelExperienceInfo = json();
  requestGUID = string();
}

export class UserLevelInfo {
  level = 0;
  experience = 0;
  nextLevelExperience = 0;
  prevLevelExperience = 0;
}
export class XpProgressInfo {
  isUseTouchHook = true;

  constructor(
    public level: number,
    public experience: number,
    public freeXpMultiplier = 0,
    public nextLevel = 0,
    public experienceToNextLevel = 0,
    public isByUserAction = false,
  ) {}
}

export class UserLevelInfoProvider {
  private readonly userScoreApi = inject(IUserScoreApi);

  async getUserLevelInfoAsync(): Promise<UserLevelInfo> {
    const { level, experience, experienceFrom, experienceTo } = await this.userScoreApi.getUserLevelInfoAsync();
    return Object.assign(new UserLevelInfo(), {
      level,
      experience,
      prevLevelExperience: experienceFrom,
      nextLevelExperience: experienceTo,
    });
  }
}
