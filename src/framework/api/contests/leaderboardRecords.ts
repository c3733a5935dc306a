import { int, list, record, string } from '#core/records/fields';
import { SkuReward } from '../rewards/SkuReward';

export class LeaderboardUserInfo {
  userName = string();
  /** The player's id with the provider of the credential. */
  credentialValue = string();
  credentialType = string();
  avatarImageCustom = string();
  defaultAvatarImage = string();
}

export class TournamentRewardGroup {
  skuList = list(SkuReward);
  /** JSON text, whose `dividerName` names the band of the leaderboard. */
  additionalData = string();
}

export class LeaderboardPlayer {
  userId = string();
  score = 0;
  rank = 0;
  rewards = list(TournamentRewardGroup);
  userInfo = record(LeaderboardUserInfo);
}

export class RunLeaderboard {
  runId = string();
  totalPlayersCount = 0;
  players = list(LeaderboardPlayer);
}

export class TournamentRewardsByRange {
  userRewardsByRange = list(TournamentRewardGroup);
  placeFrom = 0;
  placeTo = 0;
}

export class RaceRewardsInfo {
  milestoneRewards = list(SkuReward);
  finalRewards = list(SkuReward);
  passFinalRewards = list(SkuReward);
  source = string();
}

/** The bundle for the places from one to another, both included. */
export class PlaceRangeRewardDto {
  placeFrom = int();
  placeTo = int();
  bundleId = int();
}
