import { FeatureMilestonesResponse } from '#framework/api/milestones/milestoneRecords';
import { get, nothing, post, restApi } from '#framework/api/pipeline/restApi';

export class SetShownStatusRequest {
  constructor(
    readonly featureName = '',
    readonly milestoneIds: readonly string[] = [],
  ) {}
}

export class MilestoneApi extends restApi('Milestones', {
  getMilestonesAsync: get('milestones', FeatureMilestonesResponse, (featureName: string) => ({ featureName })),
  setShownStatusAsync: post('set-shown-status', nothing, (request: SetShownStatusRequest) => request, { json: true }),
}) {}
export { MilestoneApi as IMilestoneApi };
