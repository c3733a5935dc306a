import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ServerType } from '../../enums/ServerType';
import { IGameSession } from '../../services/session/IGameSession';
import { sessionInfoOf } from '../../services/session/sessionInfoOf';
import { get, restApi } from '../pipeline/restApi';

const CARDS_COUNT = 'user/{userId}/cards/{game}/count';

export class SkipCardsCountResponse {
  boughtCardCount = 0;
  /** It counts both kinds together. */
  cardCount = 0;
  rewardedCardCount = 0;
}

/** The cards with which a mission is skipped. */
export class SkipCardApi extends restApi(ServerType.SkipCards, {
  getCardsCountOfUserAsync: get(CARDS_COUNT, SkipCardsCountResponse, (userId: number, game: string) => ({
    userId,
    game,
  })),
}) {
  private readonly gameSession = inject(IGameSession);

  async getSkipCardsCountAsync(game: string, token?: CancellationToken) {
    return this.getCardsCountOfUserAsync(sessionInfoOf(this.gameSession).userDbId, game, token);
  }
}
export { SkipCardApi as ISkipCardApi };
