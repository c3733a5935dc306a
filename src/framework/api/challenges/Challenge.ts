import { enumOf, json, list, nullable, record, string } from '#core/records/fields';
import { ChallengeType, ChallengeTypeTools } from '../../enums/ChallengeType';
import { ChallengesGroup, ChallengesGroupTools } from './ChallengesGroup';
import { type MissionTypeId, MissionTypeIdTools } from './MissionTypeId';

export class ChallengeReward {
  coins = 0;
  collectibles_package_id = nullable(Number);
}

export class ChallengeMission {
  id = 0;
  mission_type_id = enumOf(MissionTypeIdTools, 0 as MissionTypeId);
  rule_Id = 0;
  progress = 0;
  /** The mission is done when `progress` reaches it. */
  value = 0;
  achieved = false;
  name = string();
  /** A format: {0} is the goal. */
  description = string();
  image_url = string();
  machine_id = nullable(Number);
  game_feature_id = nullable(Number);
  remaining_time = nullable(Number);
  reward = record(ChallengeReward);
  additional_data = json();

  get machineId() {
    return this.machine_id;
  }

  /** 0 when any machine will do. */
  get gameSubTypeId() {
    return this.machine_id ?? 0;
  }

  get ruleId() {
    return this.rule_Id;
  }

  get missionTypeId() {
    return this.mission_type_id;
  }

  get imageUrl() {
    return this.image_url;
  }

  get isCompleted() {
    return this.achieved;
  }

  get coins() {
    return this.reward?.coins ?? 0;
  }

  /** Only the server says that a mission is achieved. */
  updateProgress(value: number) {
    this.progress = value;
  }
}

export class Challenge {
  id = 0;
  name = string();
  description = string();
  /** The text of a `ChallengeType`. */
  type = string();
  /** The text of a `ChallengesGroup`. */
  group = string();
  image_url = string();
  linked_to_machine_id = nullable(Number);
  reward = record(ChallengeReward);
  missions = list(ChallengeMission);
  additional_data = json();
  asset_id = nullable(Number);
  completed_time = 0;
  end_ts = 0;
  /** This time is in seconds. */
  remaining_time = 0;
  completed_missions = 0;
  missions_to_complete = 0;
}

export class ChallengesList {
  /** A service that has no challenge for the player leaves an empty place. */
  constructor(public challenges = list(nullable.of(Challenge), [])) {}
}

/** The badge of a completed challenge, for the profile. */
export class ChallengeBadge {
  type = enumOf(ChallengeTypeTools, ChallengeType.None);
  id = 0;
  imageUrl = string();
  largeImageUrl = string();
  reward = nullable(Number);
  timestamp = nullable(Number);
}

export class ChallengeProgressInfo {
  static readonly KEY = 'Challenges.Progressed';

  challengesGroup = enumOf(ChallengesGroupTools, ChallengesGroup.XmasInfinity);
  progressValue = 0;
  ruleId = 0;
}
