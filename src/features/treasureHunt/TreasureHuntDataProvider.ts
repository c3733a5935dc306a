import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { TreasureHuntApi, type TreasureHuntGameInfo } from './TreasureHuntApi';

export class TreasureHuntDataProvider {
  /** The game as it was last read. */
  gameInfo: TreasureHuntGameInfo | undefined;
  private readonly api = inject(TreasureHuntApi);

  async updateGameInfoAsync(gameId: number, token: CancellationToken) {
    this.gameInfo = await this.api.getGameInfoAsync(gameId, token);
  }
}
export { TreasureHuntDataProvider as ITreasureHuntDataProvider };
