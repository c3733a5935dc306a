import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { HttpRequestMessage } from '../http/httpMessages';
import type { HttpRequest } from '../http/HttpRequest';
import { type Configure, IHttpService } from '../http/IHttpService';
import { IAuthorizationFacade } from './AuthorizationFacade';
import { addSessionHeaders } from './ServiceClient';

/** The HTTP service that adds the player's session to each request. */
export class AuthorizedHttpServiceDecorator implements IHttpService {
  constructor(
    private readonly httpService = inject(IHttpService),
    private readonly authorizationFacade = inject(IAuthorizationFacade),
  ) {}

  async sendAsync(message: HttpRequestMessage, token?: CancellationToken) {
    addSessionHeaders(message.headers, await this.authorizationFacade.getSessionTokenAsync(token));
    return this.httpService.sendAsync(message, token);
  }

  async getStringResponse(request: HttpRequest, token?: CancellationToken, configure?: Configure) {
    addSessionHeaders(request.headers, await this.authorizationFacade.getSessionTokenAsync(token));
    return this.httpService.getStringResponse(request, token, configure);
  }
}
