import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import type { ApiSessionInfo } from '../../api/pipeline/ApiSessionInfo';
import { GameSession } from './GameSession';
import { AuthenticationSessionChangedEvent } from './sessionEvents';

/** Holds the session of the signed-in player. Setting it is the one step that puts a session in force. */
export class SessionManager {
  private readonly gameSession = inject(GameSession);
  private readonly bus = inject(IEventAggregator);

  get session(): ApiSessionInfo | undefined {
    return this.gameSession.sessionInfo;
  }

  set session(session: ApiSessionInfo | undefined) {
    if (session === this.session) return;
    // Before the message, whose listeners call the servers at once.
    this.gameSession.changeSession(session);
    this.bus.sendMessage(new AuthenticationSessionChangedEvent(session));
  }
}
