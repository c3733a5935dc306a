import { Exception, messageOf } from './errors';

type Bytes = ArrayLike<number>;
const randomByte = () => Math.floor(Math.random() * 256);

/** Holds a secret in memory. */
export class SecureBytes {
  static equals(a: Bytes, b: Bytes): boolean {
    return a.length === b.length && Array.from(a).every((byte, index) => byte === b[index]);
  }
  static secureDisposeIntArray(array: number[] | Int32Array | Uint8Array | undefined) {
    if (array) for (let index = 0; index < array.length; index++) array[index] = randomByte();
  }
  static secureDisposeByteArray(bytes: number[] | undefined) {
    this.secureDisposeIntArray(bytes);
    if (bytes) bytes.length = 0;
  }
  static xorByteArray(a: Bytes, aOffset: number, b: Bytes, bOffset: number, length: number): Uint8Array {
    return Uint8Array.from({ length }, (_byte, index) => a[aOffset + index]! ^ b[bOffset + index]!);
  }
}

export function getSecureRandomBytes(count: number): Uint8Array {
  const mostInOneCall = 65_536;
  const bytes = new Uint8Array(count);
  try {
    for (let at = 0; at < count; at += mostInOneCall) crypto.getRandomValues(bytes.subarray(at, at + mostInOneCall));
  } catch (error) {
    throw new Exception(`Can't find a secure source of random bytes. Reason: ${messageOf(error)}`, { cause: error });
  }
  return bytes;
}

/**
 * Returns random bytes for values that must only differ. They are no secrets, since the phone shell has no secure
 * source.
 */
export const getRandomBytes = (count: number): Uint8Array =>
  typeof crypto === 'undefined' ? Uint8Array.from({ length: count }, randomByte) : getSecureRandomBytes(count);
