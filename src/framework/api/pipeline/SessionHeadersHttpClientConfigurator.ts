import { inject } from '#core/di/inject';
import { UserAgentHttpClientConfigurator } from '#net/http/configurators';
import type { HttpClient } from '#net/http/HttpClient';
import type { ConfiguratorSettings } from '#net/http/IHttpClientConfigurator';
import { IGameSession } from '../../services/session/IGameSession';

/** Adds the headers that identify the player: the token, or the two ids while the session has no token. */
export class SessionHeadersHttpClientConfigurator extends UserAgentHttpClientConfigurator {
  private readonly gameSession = inject(IGameSession);

  override configure(client: HttpClient, settings: ConfiguratorSettings) {
    super.configure(client, settings);
    const { sessionInfo } = this.gameSession;
    if (!sessionInfo || settings.isSessionLess) return;
    const headers = client.defaultRequestHeaders;
    if (sessionInfo.sessionToken) return headers.add('session_token', sessionInfo.sessionToken);
    headers.add('user_id', String(sessionInfo.userDbId));
    headers.add('session_id', sessionInfo.sessionId ?? '');
  }
}
