import { host } from '../envelope/host';
import type { PluginScreenSize, PluginSecureStorage } from '../envelope/plugins';
import { askPlugin, plugins } from './plugins';

/** Never fails: null when the storage cannot be opened. */
export async function getSecureStorageInstance(serviceName: string): Promise<PluginSecureStorage | null> {
  try {
    const storage = await askPlugin<PluginSecureStorage>((...ends) =>
      plugins().secureStorage.open(serviceName, ...ends),
    );
    host.__native.log(`SecureStorage - Successfully initialised with service = ${serviceName}`);
    return storage;
  } catch (error) {
    host.__native.log('SecureStorage - Could not init! Error =', error);
    return null;
  }
}

export class ScreenSize {
  get(): Promise<PluginScreenSize> {
    return askPlugin((...ends) => plugins().screenSize.get(...ends));
  }
}

export class SharingContentService {
  /** Does not wait for the share sheet. */
  share(title: string | undefined, text: string) {
    plugins().shareSheet.share(title?.trim() ? { text, dialogTitle: title } : { text });
  }
}

export class ClipboardPluginWrapper {
  setData(_format: string, text: string): boolean {
    plugins().clipboard.write({ string: text });
    return true;
  }
}

export abstract class PushNotificationsService {
  /** The address under which the servers can reach this installation. */
  abstract getTokenAsync(): Promise<string>;
}

export class PushNotificationsServiceGooglePlay extends PushNotificationsService {
  getTokenAsync(): Promise<string> {
    return askPlugin((...ends) => plugins().pushNotifications.getToken(...ends));
  }
}
