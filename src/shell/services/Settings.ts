import { inject } from '#core/di/inject';
import { IDeviceStorage } from '#core/storage/IDeviceStorage';

/** What a developer has chosen on this device, and what the services remember. */
export class Settings {
  private readonly storage = inject(IDeviceStorage);

  getItem(key: string): string | undefined {
    return this.storage.getItem(key) ?? undefined;
  }

  setItem(key: string, value: string | number | boolean) {
    this.storage.setItem(key, String(value));
  }
}
