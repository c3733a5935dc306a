import { json, list, record, string } from '#core/records/fields';
import { SkuReward } from '../rewards/SkuReward';

export class PathStepOptionDto {
  optionId = 0;
  sourceValue = 0;
  stepValue = 0;
}

export class PathBundleRewardDto {
  coins = 0;
  bundleId = 0;
  bundleRewards = list(SkuReward);
}

export class PathCheckpointDto {
  checkpointId = 0;
  enabled = false;
  location = 0;
  bundleId = 0;
}

export class PathCheckpointRewardDto {
  amount = 0;
  rewardType = string();
  checkpointId = 0;
}

export class PathUserStateDto {
  location = 0;
  checkpoints = list(PathCheckpointDto);
}

export class CheckpointPathConfigDto {
  /** Steps from start to finish. */
  pathLength = 0;
  stepOptions = list(PathStepOptionDto);
  finishCoinsReward = 0;
  finishReward = record(PathBundleRewardDto);
}

export class CheckpointPathStateResponse {
  userState = record(PathUserStateDto);
  rewards = json();
  checkpointRewards = list(PathCheckpointRewardDto);
  finishReward = record(PathBundleRewardDto);
}
