import { listens, on } from '#core/bus/handles';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { UserChangedEvent } from '../session/sessionEvents';
import type { GameInfoData } from './GameInfoData';
import { LobbyService } from './LobbyService';
import { ResponseWithCache } from './ResponseWithCache';

export class LobbyServiceWithCache extends LobbyService {
  private readonly gamesInfoCache = new ResponseWithCache<GameInfoData>();
  private readonly listening = listens(
    this,
    on(UserChangedEvent, () => this.gamesInfoCache.reset()),
  );

  override getGamesInfoAsync(refresh = false, token?: CancellationToken) {
    if (refresh) this.gamesInfoCache.reset();
    return super.getGamesInfoAsync(refresh, token);
  }

  protected override getGamesInfoInternalAsync() {
    return this.gamesInfoCache.getValue(() => super.getGamesInfoInternalAsync());
  }
}
