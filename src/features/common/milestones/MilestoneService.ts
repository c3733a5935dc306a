import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IMilestoneApi, type SetShownStatusRequest } from './MilestoneApi';

export class MilestoneService {
  private readonly api = inject(IMilestoneApi);

  getMilestonesAsync(featureName: string, token?: CancellationToken) {
    return this.api.getMilestonesAsync(featureName, token);
  }

  /** Nothing is kept here, so this asks the server just as `getMilestonesAsync` does. */
  refreshMilestonesAsync(featureName: string, token?: CancellationToken) {
    return this.getMilestonesAsync(featureName, token);
  }

  setShownStatusAsync(request: SetShownStatusRequest, token?: CancellationToken) {
    return this.api.setShownStatusAsync(request, token);
  }
}
export { MilestoneService as IMilestoneManager };
