import { inject } from '#core/di/inject';
import { HttpBackend } from './HttpBackend';
import { HttpClient } from './HttpClient';
import { IHttpSettingsProvider } from './HttpSettingsProvider';

export class HttpClientFactory {
  private readonly settingsProvider = inject(IHttpSettingsProvider);
  private readonly backend = inject(HttpBackend);

  get httpTimeout() {
    return this.settingsProvider.getHttpSettings().httpTimeout;
  }

  create(): HttpClient {
    return new HttpClient(this.backend).setTimeout(this.httpTimeout);
  }
}
