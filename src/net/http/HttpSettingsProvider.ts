import { inject } from '#core/di/inject';
import { service } from '#core/di/service';

export class CoreHttpSettings {
  httpTimeout = 30_000;
}

export class VarnicaHttpSettings {
  readonly coreHttpSettings = new CoreHttpSettings();
}

export interface IHttpSettingsProvider {
  getHttpSettings(): CoreHttpSettings;
}
export const IHttpSettingsProvider = service<IHttpSettingsProvider>('IHttpSettingsProvider');

export class HttpSettingsProvider implements IHttpSettingsProvider {
  private readonly settingsSource = inject(VarnicaHttpSettings);

  getHttpSettings() {
    return this.settingsSource.coreHttpSettings;
  }
}
