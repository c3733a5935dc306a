import { inject } from '#core/di/inject';
import { newGuid } from '#core/guid';
import { IVarnicaDeviceInfo } from '#core/host/IVarnicaDeviceInfo';
import { list } from '#core/records/fields';
import { IConsistentKeyValueStorage } from '#core/storage/IConsistentKeyValueStorage';
import type { DeviceContext, GuestAccount, IAuthenticationContextProvider } from './IAuthenticationContextProvider';

const storageKey = 'GuestDeviceId';
const ownerKey = 'GuestUserId';
const credentialsKey = 'GuestCredentialTypes';

/** Names the device by an id that it makes once. The id opens the guest's account, so it goes to nobody else. */
export class DeviceAuthenticationContextProvider implements IAuthenticationContextProvider {
  private readonly storage = inject(IConsistentKeyValueStorage);
  private readonly deviceInfo = inject.optional(IVarnicaDeviceInfo);

  async getRegistrationRequestBody(): Promise<DeviceContext> {
    const deviceId = this.storage.get(storageKey) || this.createDeviceId();
    return { deviceId, ...(await this.getTrackLoginRequestBody()) };
  }

  async getTrackLoginRequestBody() {
    return { platform: this.deviceInfo?.platformName, applicationVersion: this.deviceInfo?.applicationVersion };
  }

  get guest(): GuestAccount {
    const credentialTypes = this.storage.get(list.of(String), credentialsKey, []);
    return { userId: this.storage.get(ownerKey), credentialTypes };
  }

  rememberGuest({ userId, credentialTypes }: GuestAccount) {
    const { guest } = this;
    if (!userId || (userId === guest.userId && credentialTypes.join() === guest.credentialTypes.join())) return;
    for (const key of [ownerKey, credentialsKey]) this.storage.remove(key);
    try {
      this.storage.set(ownerKey, userId);
      this.storage.set(list.of(String), credentialsKey, [...credentialTypes]);
    } catch {
      // Without its credentials the guest counts as one who has no other way in, and the device keeps the id.
    }
  }

  forgetGuest() {
    for (const key of [storageKey, ownerKey, credentialsKey]) this.storage.remove(key);
  }

  /** Where the host refuses to store the id, the guest's game ends with this run. */
  private createDeviceId() {
    const deviceId = newGuid();
    this.storage.set(storageKey, deviceId);
    return deviceId;
  }
}
