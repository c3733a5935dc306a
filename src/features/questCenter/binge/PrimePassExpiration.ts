import { GamePassUserStateExpiredEvent, GamePassUserStateUpdatedEvent } from '#app/services/gamePass/gamePassEvents';
import { listens, on } from '#core/bus/handles';
import { GamePassGameType } from '#framework/enums/GamePassGameType';
import { UserChangedEvent } from '#framework/services/session/sessionEvents';

/** Remembers that the Prime Pass has run out, until the player was told or has a new one. */
export class PrimePassExpiration {
  isUntold = false;
  private readonly listening = listens(
    this,
    on(GamePassUserStateExpiredEvent, ({ gameType }) => this.setUntold(gameType, true)),
    on(GamePassUserStateUpdatedEvent, ({ gameType }) => this.setUntold(gameType, false)),
    on(UserChangedEvent, () => (this.isUntold = false)),
  );

  private setUntold(gameType: GamePassGameType, isUntold: boolean) {
    if (gameType === GamePassGameType.Quest) this.isUntold = isUntold;
  }
}
