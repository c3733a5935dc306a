import { inject } from '#core/di/inject';
import type { Type, ValueOf } from '#core/records/fields';
import { CLOUD_STORAGE, IUserSettingProvider } from './IUserSettingProvider';

/** One feature's values among the player's cloud settings. Make it with `new` in a field. */
export class UserSettingsFileKeyValueStorage {
  private readonly settings = inject(IUserSettingProvider, CLOUD_STORAGE);

  constructor(private readonly file: string) {}

  get<T extends Type>(type: T, key: string): ValueOf<T> | undefined {
    return this.settings.get(type, this.file + key);
  }

  put(key: string, value: unknown) {
    this.settings.put(this.file + key, value);
  }
}
