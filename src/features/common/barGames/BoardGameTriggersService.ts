import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IBoardGameTriggersApi } from '#framework/api/boardGames/BoardGameTriggersApi';
import type { BoardGameType } from '#framework/enums/BoardGameType';
import { BarAccumulationProgress } from './barRecords';

/** Tells the features that open something by a board game's progress how far its bar is. */
export class BoardGameTriggersService {
  private readonly api = inject(IBoardGameTriggersApi);

  async getProgressAsync(game: BoardGameType, token?: CancellationToken) {
    const answer = await this.api.getProgress(game, token);
    return answer && BarAccumulationProgress.fromAnswer(answer);
  }
}
export { BoardGameTriggersService as IBoardGameTriggersService };
