import { nothing, post, restApi } from '#framework/api/pipeline/restApi';

export class SkipMissionApi extends restApi('Challenges', {
  useSkipMissionCard: post(
    'use-skip-mission-card',
    nothing,
    (gameType: string, missionId: number, requestGUID: string) => ({ gameType, missionId, requestGUID }),
  ),
}) {}
