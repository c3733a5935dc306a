import { inject } from '#core/di/inject';
import { ServerType } from '../../enums/ServerType';
import { IGameSession } from '../../services/session/IGameSession';
import { sessionInfoOf } from '../../services/session/sessionInfoOf';
import { ApiBase } from '../pipeline/ApiBase';
import { get, restApi } from '../pipeline/restApi';

export class ConsentRequiredResponse {
  consentRequired = false;
}

export class ConsentManagementApi extends restApi(
  ServerType.ConsentManagement,
  {
    getConsentOfSessionAsync: get(
      'consent_required?sessionId={sessionId}',
      ConsentRequiredResponse,
      (sessionId: string) => ({ sessionId }),
      { json: true },
    ),
  },
  { base: ApiBase },
) {
  private readonly gameSession = inject(IGameSession);

  /** False when it cannot be found out: the check must not keep a player from the game. */
  async getConsentRequired(): Promise<boolean> {
    try {
      const { sessionId = '' } = sessionInfoOf(this.gameSession);
      return (await this.getConsentOfSessionAsync(sessionId)).consentRequired;
    } catch {
      return false;
    }
  }
}
export { ConsentManagementApi as IConsentManagementApi };
