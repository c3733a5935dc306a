import { inject } from '#core/di/inject';
import { newGuid } from '#core/guid';
import { IDeviceStorage } from '#core/storage/IDeviceStorage';
import { DeviceInfo } from './DeviceInfo';

const guidKey = 'guid';

export class IdService {
  private readonly storage = inject(IDeviceStorage);
  private readonly deviceInfo = inject(DeviceInfo);

  /** Made once for each installation. */
  getGuid(): string {
    const stored = this.storage.getItem(guidKey);
    if (stored) return stored;
    const guid = newGuid();
    this.storage.setItem(guidKey, guid);
    return guid;
  }

  /** Keeps the form of the id. It only scrambles: whoever knows the rule can undo it. */
  encryptUDID(udid = this.deviceInfo.getInfo().uuid ?? ''): string {
    const mix = (digit: string, position: number) =>
      ((Number.parseInt(digit, 16) + 1 + ((7 * position + 4) % 15)) % 16).toString(16);
    return udid.replace(/[\da-f]/gi, mix).toUpperCase();
  }
}
