import { inject } from '#core/di/inject';
import type { IDownloadWorker } from './DownloadWorker';
import { IFileStorage } from './IFileStorage';
import type { BundleId, RemoteResource, RemoteResourceBundle } from './RemoteResourceBundle';
import type { RemoteResourceSettings } from './RemoteResourceSettings';

/** Finds out what of a bundle is on the device. A record alone is not believed: the file must be kept too. */
export class RemoteResourceBundleInitializer<TBundleId extends BundleId, TResource extends RemoteResource> {
  private readonly storage = inject(IFileStorage);

  constructor(
    private readonly settings: RemoteResourceSettings<TBundleId, TResource>,
    private readonly worker?: IDownloadWorker,
  ) {}

  initializeBundle({ id, resources }: RemoteResourceBundle<TBundleId, TResource>) {
    for (const resource of resources) {
      const stored = this.settings.update(id, resource);
      const isKept = this.worker?.keeps?.(resource) || this.storage.exists(resource.path);
      resource.offset = stored && isKept ? stored.offset : 0;
      resource.size ||= resource.offset;
    }
  }
}
export { RemoteResourceBundleInitializer as IRemoteResourceBundleInitializer };
