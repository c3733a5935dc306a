import { md5 } from '../../../core/hashes';
import type { Stream } from '../../../engine/content/streams';

/** Turns an address into a resource name, in which a slash would mean a folder. */
export const mangle = (address: string) => address.replace(/[%/]/g, encodeURIComponent);
export const unMangle = (name: string) => name.replace(/%25|%2F/g, decodeURIComponent);

/** Holds downloaded files, each under the hash of its address. */
export class CacheManager {
  private readonly streams = new Map<string, Stream>();

  createHash(address: string) {
    return md5(address);
  }
  open(hash: string): Stream | undefined {
    return this.streams.get(hash);
  }
  /** The stream is the cache's from now on. */
  store(hash: string, stream: Stream) {
    this.remove(hash);
    this.streams.set(hash, stream);
  }
  remove(hash: string) {
    this.streams.get(hash)?.dispose();
    this.streams.delete(hash);
  }
  dispose() {
    for (const hash of this.streams.keys()) this.remove(hash);
  }
}
export { CacheManager as ICacheManager };
