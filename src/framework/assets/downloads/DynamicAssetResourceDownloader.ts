import { md5 } from '#core/hashes';
import { Signal } from '#core/signals/Signal';
import { TaskCompletionSource } from '#core/tasks/TaskCompletionSource';
import { RemoteResource, RemoteResourceBundle } from '#net/resources/RemoteResourceBundle';
import { RemoteResourceBundleManager } from '#net/resources/RemoteResourceBundleManager';
import { ProgressState } from '#net/resources/RemoteResourceProgressReporter';
import { RemoteResourceSettings } from '#net/resources/RemoteResourceSettings';

export class DynamicAssetResourcePackage extends RemoteResource {}

export class DynamicAssetResourceSettings extends RemoteResourceSettings<string, DynamicAssetResourcePackage> {
  constructor() {
    super('dynamic_asset_resources');
  }

  override updateExistResource(stored: RemoteResource, incoming: DynamicAssetResourcePackage) {
    super.updateExistResource(stored, incoming);
    stored.size = incoming.size;
    stored.setUrl(incoming.url);
  }
}

/** Addresses by asset name, as `getResourceUrlAssetsWithCache` gives them. */
type Resources = ReadonlyMap<string, string>;

/** Downloads the packages that dynamic assets point to. A bundle's id is its address, since features share names. */
export class DynamicAssetResourceDownloader {
  readonly progressUpdated = new Signal<[name: string, progress: number]>();
  readonly progressStateUpdated = new Signal<[name: string, state: ProgressState]>();
  readonly manager = new RemoteResourceBundleManager(new DynamicAssetResourceSettings());
  private readonly names = new Map<string, string>();
  private readonly awaited = new Map<string, TaskCompletionSource<boolean>>();

  constructor() {
    const { progressUpdated, progressStateUpdated } = this.manager.progressReporter;
    progressUpdated.add((url, progress) => this.progressUpdated.emit(this.names.get(url)!, progress), this);
    progressStateUpdated.add(this.onStateUpdated, this);
  }

  /** Ends when the packages are there, or one has failed; says whether it worked. */
  downloadResourcesAsync(resources: Resources) {
    return this.requestAsync(resources, (url) => this.manager.downloadInBackground(url));
  }

  /** The same, at the head of the queue. */
  prioritizeResourcesAsync(resources: Resources) {
    return this.requestAsync(resources, (url) => this.manager.downloadOrPrioritize(url, true));
  }

  isDownloaded(resources: Resources) {
    return this.register(resources).every((url) => this.manager.isDownloaded(url));
  }

  readPackage(url: string): Uint8Array | undefined {
    return this.manager.remoteResourceStorage.readFile(pathOf(url));
  }

  dispose() {
    this.manager.dispose();
    for (const source of this.awaited.values()) source.trySetResult(false);
  }

  private async requestAsync(resources: Resources, request: (url: string) => void) {
    const missing = this.register(resources).filter((url) => !this.manager.isDownloaded(url));
    for (const url of missing) request(url);
    return (await Promise.all(missing.map((url) => this.waitAsync(url)))).every(Boolean);
  }

  private register(resources: Resources): string[] {
    for (const [name, url] of resources) {
      this.names.set(url, name);
      if (this.manager.repository.get(url)) continue;
      const bundle = new RemoteResourceBundle(url, [new DynamicAssetResourcePackage(pathOf(url), url)]);
      this.manager.processNewBundles([bundle], [url], []);
    }
    return [...resources.values()];
  }

  private async waitAsync(url: string) {
    if (this.manager.isPending(url)) return false; // the mode did not let it in
    if (!this.awaited.has(url)) this.awaited.set(url, new TaskCompletionSource());
    return this.awaited.get(url)!.task;
  }

  private onStateUpdated(url: string, state: ProgressState) {
    if (state === ProgressState.Done || state === ProgressState.Pending) {
      this.awaited.get(url)?.trySetResult(state === ProgressState.Done);
      this.awaited.delete(url);
    }
    this.progressStateUpdated.emit(this.names.get(url)!, state);
  }
}
export { DynamicAssetResourceDownloader as IDynamicAssetResourceDownloader };

const pathOf = (url: string) => `dynamic/${md5(url)}`;
