import type { CancellationToken } from '#core/tasks/CancellationToken';
import { LoginResponse } from './accountRecords';
import { ServiceClient } from './ServiceClient';

export class LoginService extends ServiceClient {
  loginAsync(loginToken: string, token?: CancellationToken) {
    return this.askAsync(
      LoginResponse,
      { name: 'LoginAsync', path: '/login-service/login', body: { loginToken } },
      token,
    );
  }

  refreshAsync(refreshToken: string, token?: CancellationToken) {
    const call = { name: 'RefreshAsync', path: '/login-service/refresh', body: { refreshToken } };
    return this.askAsync(LoginResponse, call, token);
  }
}

/** Sends through the service that adds the session. */
export class LoginTrackingService extends ServiceClient {
  trackLoginAsync(body: object, token?: CancellationToken) {
    return this.tellAsync({ name: 'TrackLoginAsync', path: '/login-service/track', body }, token);
  }
}
