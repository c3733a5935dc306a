import { date, int, json, list, record, string } from '#core/records/fields';

// What the service of missions answers. `MissionsConverter` turns it into the models that features read.

export class LifespanDto {
  type = string();
  start = date();
  end = date();
}
export class ConfigurationDto {
  id = string();
  lifespan = record(LifespanDto);
}

export class MissionIdsDto {
  id = string();
  assetKey = string();
  feature = string();
  name = string();
  missionConfigurationId = string();
}
export class MissionShortInfoDto {
  ids = record(MissionIdsDto);
  status = string();
  lifespan = record(LifespanDto);
}

export class RewardSkuDto {
  skuId = int();
  skuData = json();
  result = json();
}
export class RewardBundleDto {
  id = string();
  skusInfo = list(RewardSkuDto, []);
}
export class MissionRewardDto {
  id = string();
  status = string();
  type = string();
  bundle = record(RewardBundleDto);
}

export class TaskGoalValueDto {
  propertyName = string();
  value = json();
}
export class TaskGoalDto {
  values = list(TaskGoalValueDto, []);
}
export class TaskDto {
  taskId = string();
  assetKey = string();
  taskConfigurationId = string();
  ruleId = string();
  laneId = string();
  status = string();
  state = string();
  goal = record(TaskGoalDto);
}

export class MilestoneIdsDto {
  milestoneId = string();
  assetKey = string();
  alias = string();
  milestoneConfigurationId = string();
}
export class MilestoneThresholdDto {
  value = 0;
  reward = record(MissionRewardDto);
}
export class MilestoneDto {
  ids = record(MilestoneIdsDto);
  type = string();
  status = string();
  tasks = list(TaskDto, []);
  thresholds = list(MilestoneThresholdDto, []);
  reward = record(MissionRewardDto);
}

export class MissionChoiceDto {
  choice = string();
  selectedValue = string();
}
export class MissionInfoDto extends MissionShortInfoDto {
  flowType = string();
  choices = list(MissionChoiceDto, []);
  reward = record(MissionRewardDto);
  milestones = list(MilestoneDto, []);
}

export class CampaignIdsDto {
  id = string();
  assetKey = string();
  feature = string();
  name = string();
  campaignConfigurationId = string();
}
export class MissionStateDto {
  status = string();
  missionConfigurationId = string();
}
export class MissionsContainerDto {
  flowType = string();
  missionsSequenceContainer = list(MissionStateDto, []);
}
export class CampaignDto {
  ids = record(CampaignIdsDto);
  status = string();
  lifespan = record(LifespanDto);
  missionsContainer = record(MissionsContainerDto);
}

export class BoosterDto {
  progressMultiplier = 0;
  /** The milliseconds that are left. */
  duration = 0;
}
export class MissionFeatureInfoDto {
  featureId = string();
  availableMissionConfigurations = list(ConfigurationDto, []);
  availableCampaignConfigurations = list(ConfigurationDto, []);
  missions = list(MissionShortInfoDto, []);
  campaigns = list(CampaignDto, []);
  boosters = list(BoosterDto, []);
}
export class MissionPreviewDto {
  missions = list(MissionInfoDto, []);
}
export class MilestoneTasksDto {
  tasks = list(TaskDto, []);
}
