import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IBonusGameApi } from '#framework/api/externalBonusGames/BonusGameApi';

/** The calls of the bonus games that are played outside a machine. */
export class BonusGameService {
  private readonly api = inject(IBonusGameApi);

  getInfoAsync(id: string, token?: CancellationToken) {
    return this.api.getBonusGameInfoAsync(id, token);
  }

  getPreviewAsync(id: string, token?: CancellationToken) {
    return this.api.getGamePreviewAsync(id, token);
  }

  playAsync(id: string, request: object, token?: CancellationToken) {
    return this.api.playBonusGameAsync(id, request, token);
  }
}
