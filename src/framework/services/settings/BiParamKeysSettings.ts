import { inject } from '#core/di/inject';
import { CloudUserSettings } from '../../enums/CloudUserSettings';
import { IUserSettingProvider } from './IUserSettingProvider';

/** The keys of the parameters that analytics adds to the player's events. */
export class BiParamKeysSettings {
  private readonly userSettings = inject(IUserSettingProvider);

  getKeys(): string[] {
    return ['machine_type_id_1'];
  }

  setKeys(keys: readonly string[]) {
    this.userSettings.put(CloudUserSettings.BiParamKeys, [...keys]);
  }
}
