import { inject } from '#core/di/inject';
import type { ApiSessionInfo } from '../../api/pipeline/ApiSessionInfo';
import { IRequestConveyor } from '../../api/pipeline/IRequestConveyor';
import { IGameSession } from '../session/IGameSession';

/** Knows whether the servers still accept the session, so that a new sign-in can keep its token. */
export class SessionValidationController {
  private readonly gameSession = inject(IGameSession);
  private readonly subscription = inject(IRequestConveyor).sessionRefused.add(this.invalidateSession, this);
  private refusedSession: ApiSessionInfo | undefined;

  get isSessionValid(): boolean {
    const session = this.gameSession.sessionInfo;
    return session !== undefined && session !== this.refusedSession;
  }

  /** Also serves whoever learns of a refusal in another way than by a request. */
  invalidateSession() {
    this.refusedSession = this.gameSession.sessionInfo;
  }

  dispose() {
    this.subscription.dispose();
  }
}
export { SessionValidationController as ISessionValidationController };
