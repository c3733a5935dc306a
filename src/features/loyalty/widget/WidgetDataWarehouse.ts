import { inject } from '#core/di/inject';
import { HttpRequest, MediaTypes } from '#net/http/HttpRequest';
import { IHttpService } from '#net/http/IHttpService';
import { UuidGenerator } from '../../common/loyalty/UuidGenerator';

/** Reports the player's actions to the loyalty programme. A report that fails is neither repeated nor noticed. */
export class WidgetDataWarehouse {
  appKey: string | undefined;
  appUserId: string | undefined;
  sessionId: string | undefined;
  URL: string | undefined;
  private readonly http = inject(IHttpService);

  log(
    actionname: string,
    appKey = this.appKey,
    appUserId = this.appUserId,
    sessionId = this.sessionId,
    extra?: object,
  ) {
    if (!this.URL || !appKey || !appUserId || !sessionId) return;
    const uuid = UuidGenerator.generate();
    // The warehouse knows the widget client's reports under this spelling.
    const report = {
      uuid,
      sessionId,
      event: { type: 'user' },
      appUserId,
      name: 'gildmaerUserAction',
      actionname,
      ...extra,
    };
    const request = HttpRequest.post(`${this.URL}?appKey=${encodeURIComponent(appKey)}`, report, MediaTypes.JSON);
    this.http.getStringResponse(request).catch(() => undefined);
  }
}
