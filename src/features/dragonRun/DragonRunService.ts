import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { DragonRunApi } from './DragonRunApi';

export class DragonRunService {
  private readonly api = inject(DragonRunApi);

  getCurrentGameInfoAsync(token: CancellationToken) {
    return this.api.getCurrentGameInfoAsync(token);
  }
}
export { DragonRunService as IDragonRunService };
