import type { IRemoteAssetsCommander } from '#framework/assets/IRemoteAssetsCommander';

/** For a client without a download queue: each screen fetches its art as it opens, so no feature waits for a package. */
export class OnDemandAssetsCommander implements IRemoteAssetsCommander {
  isDownloaded() {
    return true;
  }
  async isAvailable() {
    return true;
  }
  checkToPrioritizeDownloading() {}
}
