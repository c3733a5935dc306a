import { ExternalApi } from '#core/host/ExternalApi';
import type { IVarnicaDeviceInfo } from '#core/host/IVarnicaDeviceInfo';
import { type IDeviceStorage, openDeviceStorage } from '#core/storage/IDeviceStorage';
import { VarnicaDeviceInfo } from '#framework/services/device/VarnicaDeviceInfo';
import type { HttpBackend } from '#net/http/HttpBackend';
import { createHttpBackend } from '#net/http/HttpClientModule';
import { type IFileStorage, MemoryFileStorage } from '#net/resources/IFileStorage';
import { DesktopDeviceInfo } from '../services/DesktopDeviceInfo';

/** What the host offers before there is a container. */
export class EarlyBootstrapper {
  readonly host = ExternalApi.instance;
  readonly deviceInfo: IVarnicaDeviceInfo = this.host.isMobile() ? new VarnicaDeviceInfo() : new DesktopDeviceInfo();

  constructor(
    readonly storage: IDeviceStorage = openDeviceStorage(),
    readonly httpBackend: HttpBackend = createHttpBackend(),
    /** The one address that the client has to know; all others stand in the configuration. */
    readonly configUrl = (ExternalApi.instance.getVar('config_url') as string | undefined) ??
      '/config/dynamic-config.json',
  ) {}

  getRemoteResourcesDir(): string {
    return 'RemoteResources';
  }

  /** A host with a disk keeps the downloads in that folder. */
  openFileStorage(_folder: string): IFileStorage {
    return new MemoryFileStorage();
  }
}
