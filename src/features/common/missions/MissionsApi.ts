import { list } from '#core/records/fields';
import { get, post, restApi } from '#framework/api/pipeline/restApi';
import { SkuReward } from '#framework/api/rewards/SkuReward';
import { ServerType } from '#framework/enums/ServerType';
import { MilestoneTasksDto, MissionFeatureInfoDto, MissionInfoDto, MissionPreviewDto } from './missionRecords';

export class MissionRewardResult {
  rewards = list(SkuReward, []);
}

const inQuery = { inQuery: true } as const;

/** Missions of several features, each of which names itself. */
export class MissionsApi extends restApi(ServerType.Missions, {
  getFeatureInfoAsync: get('feature-info', MissionFeatureInfoDto, (feature: string) => ({ feature })),
  getMissionInfoAsync: get('mission-info', MissionInfoDto, (feature: string, mission: string) => ({
    feature,
    mission,
  })),
  createMissionPreviewAsync: post(
    'create-mission-preview',
    MissionPreviewDto,
    (feature: string, configuration: string) => ({ feature, configuration }),
    inQuery,
  ),
  startMissionAsync: post(
    'start-mission',
    MissionInfoDto,
    (feature: string, mission: string) => ({ feature, mission }),
    inQuery,
  ),
  activateMilestoneAsync: post(
    'activate-milestone',
    MilestoneTasksDto,
    (feature: string, mission: string, milestone: string) => ({ feature, mission, milestone }),
    inQuery,
  ),
  /** Books the reward of a milestone whose tasks are done. */
  collectRewardAsync: post(
    'collect-reward',
    MissionRewardResult,
    (feature: string, mission: string, reward: string, requestGUID: string) => ({
      feature,
      mission,
      reward,
      requestGUID,
    }),
    inQuery,
  ),
}) {}
export { MissionsApi as IMissionsApi };
