import { ConfigConstants } from '#core/config/ConfigConstants';
import { IDynamicConfig } from '#core/config/IDynamicConfig';
import { inject } from '#core/di/inject';
import { int, list } from '#core/records/fields';
import { RemoteResource, RemoteResourceBundle } from '#net/resources/RemoteResourceBundle';

/** One folder of a feature's package. Its `path` is the one by which the engine loads it. */
export class RemoteAssetsPackage extends RemoteResource {}
export type RemoteAssetsBundle = RemoteResourceBundle<string, RemoteAssetsPackage>;

class ListedFolder {
  path = '';
  size = int();
}
class ListedPackage {
  id = '';
  version = '';
  folders = list(ListedFolder, []);
}

/** The packages that the configuration lists. Art that is in none is loaded by the screen that shows it. */
export class RemoteAssetsCatalog {
  readonly bundles: readonly RemoteAssetsBundle[] = (
    inject(IDynamicConfig).tryGet(list.of(ListedPackage), ConfigConstants.REMOTE_ASSETS_PACKAGES) ?? []
  ).flatMap(({ id, version, folders }) => {
    const resources = folders.map(({ path, size }) => new RemoteAssetsPackage(path, path, size, version));
    return resources.length ? new RemoteResourceBundle(id, resources) : [];
  });

  contains(id: string) {
    return this.bundles.some((bundle) => bundle.id === id);
  }
}
