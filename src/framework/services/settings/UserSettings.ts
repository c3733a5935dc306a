import { inject } from '#core/di/inject';
import { date, fieldsOf, int, json, list, record, string, TypeOf } from '#core/records/fields';
import { IVarnicaKeyValueStorage } from './VarnicaKeyValueStorage';

/** What is remembered of an account that the player has signed in with. It never holds a token. */
export class StoredUserInfo {
  /** The player who has signed in with it. */
  userDbId = int();
  /** The id at the account's provider. */
  id = string();
  name = string();
  email = string();
  pictureUrl = string();
}

/** One field for each setting, with its default. */
class UserSettingsFields {
  /** The id of the device. */
  guid = string();
  authenticationGuid = string();
  saAccountId = string();
  accountWasRestored = false;
  /** The players who have yet to be told of a restored purchase. */
  showPurchaseRestoreUserDbIds = list(Number, []);
  socialNetworkUserInfo = record(StoredUserInfo);
  weavepassUserInfo = record(StoredUserInfo);
  appleUserInfo = record(StoredUserInfo);
  googleUserInfo = record(StoredUserInfo);

  installationDate = date();
  firstLobbyRun = true;
  currentServer = string();
  soundsEnabled = true;
  notificationsEnabled = true;

  craftingStorePantrySelectShown = false;
  dragonRunWalkthroughShown = false;
  treasureHuntIntroductionShown = false;
  treasureHuntGuardianShown = false;
  petPaymentPageCooldownInfo = json();
}

/**
 * The settings that stay on the device, each stored under its name with a capital ("SoundsEnabled") as soon as it is
 * assigned. A record is read as a copy: assign it again after a change.
 */
export class UserSettings extends UserSettingsFields {
  constructor() {
    super();
    const storage = inject(IVarnicaKeyValueStorage);
    for (const { name, schema } of fieldsOf(UserSettingsFields)) {
      const key = name.charAt(0).toUpperCase() + name.slice(1);
      const type = new TypeOf(schema);
      Object.defineProperty(this, name, {
        get: () => storage.get(type, key) ?? new UserSettingsFields()[name as keyof UserSettingsFields],
        set(value) {
          storage.put(key, value);
        },
      });
    }
  }
}
