import type { RemoteAssetsBundle } from './RemoteAssetsCatalog';

/** Holds the packages that download by themselves, whose size the player is shown as one sum. */
export class AssetsSizeViewController {
  allRemoteAssetsIds: readonly string[] = [];
  /** This is counted in bytes. */
  allRemoteAssetsSize = 0;

  setAssets(bundles: readonly RemoteAssetsBundle[]) {
    this.allRemoteAssetsIds = bundles.map(({ id }) => id);
    this.allRemoteAssetsSize = bundles.reduce((sum, { size }) => sum + size, 0);
  }
}
