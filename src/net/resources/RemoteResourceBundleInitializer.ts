import { inject } from '#core/di/inject';
import { IFileStorage } from './IFileStorage';
import type { BundleId, RemoteResource, RemoteResourceBundle } from './RemoteResourceBundle';
import type { RemoteResourceSettings } from './RemoteResourceSettings';

/** Finds out what of a bundle is on the device. A record alone is not believed: the file must be there too. */
export class RemoteResourceBundleInitializer<TBundleId extends BundleId, TResource extends RemoteResource> {
  private readonly storage = inject(IFileStorage);

  constructor(private readonly settings: RemoteResourceSettings<TBundleId, TResource>) {}

  initializeBundle({ id, resources }: RemoteResourceBundle<TBundleId, TResource>) {
    for (const resource of resources) {
      const stored = this.settings.update(id, resource);
      resource.offset = stored && this.storage.exists(resource.path) ? stored.offset : 0;
      resource.size ||= resource.offset;
    }
  }
}
export { RemoteResourceBundleInitializer as IRemoteResourceBundleInitializer };
