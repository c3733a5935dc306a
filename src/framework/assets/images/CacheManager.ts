import { inject } from '#core/di/inject';
import { md5 } from '#core/hashes';
import { AssetInfo } from '#engine/content/assets/AssetInfo';
import type { Stream } from '#engine/content/streams';
import { Game } from '#engine/scene/Game';

/** Turns an address into a resource name, in which a slash would mean a folder. */
export const mangle = (address: string) => address.replace(/[%/]/g, encodeURIComponent);
export const unMangle = (name: string) => name.replace(/%25|%2F/g, decodeURIComponent);

/** Holds downloaded files, each under the hash of its address. */
export class CacheManager {
  private readonly platform = inject(Game).platform;
  private readonly streams = new Map<string, Stream>();
  private readonly downloads = new Map<string, Promise<boolean>>();
  private isDisposed = false;

  createHash(address: string) {
    return md5(address);
  }

  open(hash: string): Stream | undefined {
    return this.streams.get(hash);
  }

  isDownloading(hash: string) {
    return this.downloads.has(hash);
  }

  /** Fetches the file as the host fetches those of a package, unless it is here. Says whether it is here afterwards. */
  async tryDownloadAsync(address: string, type: string): Promise<boolean> {
    const hash = this.createHash(address);
    if (this.streams.has(hash)) return true;
    const download =
      this.downloads.get(hash) ?? this.downloadAsync(hash, address, type).finally(() => this.downloads.delete(hash));
    this.downloads.set(hash, download);
    return download;
  }

  remove(hash: string) {
    this.streams.get(hash)?.dispose();
    this.streams.delete(hash);
  }

  dispose() {
    this.isDisposed = true;
    for (const hash of this.streams.keys()) this.remove(hash);
  }

  private async downloadAsync(hash: string, url: string, type: string) {
    const resolver = this.platform.createStreamResolver(Object.assign(new AssetInfo(), { name: url, type, url }));
    await resolver?.resolve()?.loadAsync();
    if (this.isDisposed) resolver?.stream?.dispose();
    else if (resolver?.stream) this.streams.set(hash, resolver.stream);
    return this.streams.has(hash);
  }
}
export { CacheManager as ICacheManager };
