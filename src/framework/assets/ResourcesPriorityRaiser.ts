import { inject } from '#core/di/inject';
import type { RemoteAssetsType } from '../enums/RemoteAssetsType';
import { IRemoteAssetsCommander } from './IRemoteAssetsCommander';

export class ResourcesPriorityRaiser {
  private readonly commander = inject(IRemoteAssetsCommander);

  /** Puts the missing ones at the head of the download queue, in the order given. */
  raisePriority(packages: readonly RemoteAssetsType[]) {
    for (const type of packages.toReversed()) {
      if (!this.commander.isDownloaded(type)) this.commander.checkToPrioritizeDownloading(type);
    }
  }
}
export { ResourcesPriorityRaiser as IResourcesPriorityRaiser };
