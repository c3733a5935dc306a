import { inject } from '#core/di/inject';
import { guardAsync } from '#core/tasks/tasks';
import { IGamePassApi } from '#framework/api/gamePass/GamePassApi';
import { GamePassUserStateModel } from './GamePassUserStateModel';
import type { IGamePassService } from './IGamePassService';

export class GamePassService implements IGamePassService {
  private readonly api = inject(IGamePassApi);

  getUserStateAsync(gameId: string, version = '') {
    return guardAsync(
      this,
      `Could not read the pass of ${gameId}`,
      async () => new GamePassUserStateModel(await this.api.getUserState(gameId, version)),
    );
  }
}
