import { service } from '#core/di/service';
import type { Type, ValueOf } from '#core/records/fields';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { CloudUserSettings } from '../../enums/CloudUserSettings';

/** A text is for those who keep a storage of their own in the settings. */
export type UserSettingKey = CloudUserSettings | string;

/** The player's settings on the server, which follow the player from device to device. */
export interface IUserSettingProvider {
  /** Reads them after a sign-in; `get` answers from what was read. */
  loadAsync(token?: CancellationToken): Promise<void>;
  /** A flag that was never set is false. */
  get(type: BooleanConstructor, key: UserSettingKey): boolean;
  get<T extends Type>(type: T, key: UserSettingKey): ValueOf<T> | undefined;
  get<T extends Type>(type: T, key: UserSettingKey, defaultValue: ValueOf<T>): ValueOf<T>;
  /** Holds at once; the server is told in the background. */
  put(key: UserSettingKey, value: unknown): void;
}
export const IUserSettingProvider = service<IUserSettingProvider>('IUserSettingProvider');

/** The name under which the provider also serves as a storage. */
export const CLOUD_STORAGE = 'CloudStorage';
