import { getRandomBytes } from '#core/SecureBytes';

const pattern = 'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx';

export class UuidGenerator {
  /** Returns a version-4 identifier in upper case, with the present time mixed into its random digits. */
  static generate(): string {
    const chance = getRandomBytes(pattern.length);
    let time = Date.now();
    return pattern.replace(/[xy]/g, (place, index: number) => {
      const digit = Math.floor((time + chance[index]! / 16) % 16);
      time = Math.floor(time / 16);
      return (place === 'x' ? digit : (digit & 3) | 8).toString(16).toUpperCase();
    });
  }
}
