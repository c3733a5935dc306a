import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { newGuid } from '#core/guid';
import { ExternalApi } from '#core/host/ExternalApi';
import { UserSettings } from '#framework/services/settings/UserSettings';

export interface IDeviceGuidProvider {
  getDeviceGuid(): string;
  setDeviceGuid(guid: string): void;
}
export const IDeviceGuidProvider = service<IDeviceGuidProvider>('IDeviceGuidProvider');

export class DeviceGuidProvider implements IDeviceGuidProvider {
  private readonly host = inject(ExternalApi);
  private readonly userSettings = inject(UserSettings);
  private guid: string | undefined;

  getDeviceGuid(): string {
    return this.guid ?? (this.host.getDeviceInfoModel()?.guid || (this.userSettings.guid ??= newGuid()));
  }

  setDeviceGuid(guid: string) {
    this.guid = guid;
  }
}
