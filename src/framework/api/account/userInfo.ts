import { enumOf, list, map, record, string } from '#core/records/fields';
import { FeatureStatus, FeatureStatusTools } from '../../enums/FeatureStatus';
import { RateStatus, RateStatusTools } from '../../util/LevelUpEventArgs';

export class UserStatus {
  balanceInCoins = 0;
  experience = 0;
}

export class LobbyItem {
  lobbyItemId = 0;
  actionId = 0;
  actionData = string();
  imageUrl = string();
  bannerTimeInterval = 0;
  bannerLocationId = 0;
}

export class LobbyBackground {
  lobbyItems = list(LobbyItem);
}

export class UserLevel {
  nextLevelReward = 0;
  level = 0;
  levelUp = false;
  nextLevelExperience = 0;
  prevLevelExperience = 0;
  lobbyBackground = record(LobbyBackground);
  /** Whether reaching this level is a moment to ask for a rating. */
  rateStatus = enumOf(RateStatusTools, RateStatus.DontNeedToShow);
}

export class UserFeature {
  counter = 0;
  multiplier = 0;
  status = string();
  timeToEnd = 0;

  get featureStatus(): FeatureStatus {
    return FeatureStatusTools.fromText(this.status ?? '', FeatureStatus.Closed);
  }

  get mode() {
    return Math.trunc(this.multiplier);
  }
}

export class UserInfo {
  dailyBonusCounter = 0;
  dailyBonusMultiplier = 0;
  timeTillNextDailyBonus = 0;
  /** The keys are the texts of their `UserInfoUserFeatureType`. */
  features = map(String, UserFeature);
}

export class GetUserInfoResponse {
  userStatus = record(UserStatus);
  userLevel = record(UserLevel);
  userInfo = record(UserInfo);
}
