import { inject } from '#core/di/inject';
import { newGuid } from '#core/guid';
import { IVarnicaDeviceInfo } from '#core/host/IVarnicaDeviceInfo';
import { IConsistentKeyValueStorage } from '#core/storage/IConsistentKeyValueStorage';
import type { DeviceContext, IAuthenticationContextProvider } from './IAuthenticationContextProvider';

const storageKey = 'GuestDeviceId';
const ownerKey = 'GuestUserId';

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
  rememberGuest(userId: string | undefined) {
    if (!userId || this.storage.get(ownerKey) === userId) return;
    this.storage.remove(ownerKey);
    try {
      this.storage.set(ownerKey, userId);
    } catch {
      // Without an owner the device keeps its guest, who may have no other way in.
    }
  }
  forgetGuest(userId: string) {
    if (this.storage.get(ownerKey) !== userId) return;
    this.storage.remove(storageKey);
    this.storage.remove(ownerKey);
  }

  /** Where the host refuses to store the id, the guest's game ends with this run. */
  private createDeviceId() {
    const deviceId = newGuid();
    this.storage.set(storageKey, deviceId);
    return deviceId;
  }
}
