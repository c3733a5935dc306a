import { SECOND } from '#core/dates';
import { TimeoutException } from '#core/errors';
import { Signal } from '#core/signals/Signal';
import { withTimeout } from '#core/tasks/tasks';
import { BytesLoader } from '#engine/content/loaders/HttpLoader';
import type { IDownloadTransport } from '#engine/platform/IDownloadTransport';

/** The scripts come from the cache by then, so this is only for a page that has none. */
const maxImportTime = 20 * SECOND;

/** A script that came and threw would throw again after a restart. Every browser words the other failure in this way. */
export const isLoadFailure = (error: unknown) =>
  error instanceof TimeoutException || (error instanceof TypeError && /\bmodule\b/.test(error.message));

/**
 * Loads the scripts behind every `import()` of the built page; the build rewrites the calls (tools/lazyScripts.ts).
 *
 * A browser remembers a failed import until the page is reloaded, also for each script that the imported one needs.
 * So all of them are downloaded first, which may fail and be repeated freely, and the import finds them in the cache.
 */
export class ScriptLoader {
  /** Emitted when only a reload of the page can bring a script. */
  readonly stuck = new Signal();
  /** Is handed each download. The client gives it one that keeps the player waiting who has pressed for it. */
  cover: <T>(download: Promise<T>) => Promise<T> = (download) => download;
  private readonly downloads = new Map<string, BytesLoader>();
  private readonly imported = new Set<string>();

  constructor(private readonly transport: IDownloadTransport) {}

  install() {
    Object.assign(globalThis, { importScript: this.importAsync.bind(this) });
  }
  /** Rejects with a `ContentUnreachableException` while the line is down; a later call tries again. */
  async importAsync<T>(importNow: () => Promise<T>, base: string, files: readonly string[]): Promise<T> {
    const urls = files.map((file) => base.slice(0, base.lastIndexOf('/') + 1) + file);
    const missing = urls.filter((url) => !this.imported.has(url));
    return missing.length ? this.cover(this.loadAsync(importNow, missing)) : importNow();
  }

  private async loadAsync<T>(importNow: () => Promise<T>, missing: readonly string[]): Promise<T> {
    const loaders = await Promise.all(missing.map((url) => this.downloadAsync(url)));
    const unreachable = loaders.find((one) => one.isUnreachable);
    if (unreachable) throw unreachable.toException();
    try {
      const script = await withTimeout(importNow(), maxImportTime);
      for (const url of missing) this.imported.add(url);
      return script;
    } catch (error) {
      if (isLoadFailure(error)) this.stuck.emit();
      throw error;
    }
  }
  private async downloadAsync(url: string) {
    if (!this.downloads.has(url)) this.downloads.set(url, new BytesLoader(url, this.transport));
    const loader = await this.downloads.get(url)!.loadAsync();
    this.downloads.delete(url);
    return loader;
  }
}
