import { ExternalApi } from '#core/host/ExternalApi';
import type { HostRecord } from '#core/host/ExternalApiBase';
import { PlatformType, PlatformTypeTools } from '#core/host/PlatformType';
import { openDeviceStorage } from '#core/storage/IDeviceStorage';

/** A switch for testers on Android: an intent with the extra turns it on, and it stays on. */
export class IntentFlag {
  static readonly extraKey = 'verboseLog';
  static readonly extraValue = 'true';
  static readonly storageKey = 'IntentFlag.verboseLog';

  static isEnabled(host = ExternalApi.instance, storage = openDeviceStorage()): boolean {
    if (PlatformTypeTools.tryParse(String(host.getVar('platformType'))) !== PlatformType.Android) return false;
    const { dict } = (host.getVar('intentParams') ?? {}) as { dict?: HostRecord };
    if (dict?.[this.extraKey] === this.extraValue) storage.setItem(this.storageKey, 'true');
    return storage.getItem(this.storageKey) === 'true';
  }
}
