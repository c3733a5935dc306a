import { inject } from '#core/di/inject';
import { Logger } from '#core/logging/Logger';
import { isCanceled } from '#core/tasks/CancellationToken';
import { splitPath } from '#engine/content/paths';
import { WebContentManagerResolver } from '#engine/content/WebContentManagerResolver';
import { IRemoteAssetsCommander } from '#framework/assets/IRemoteAssetsCommander';
import type { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import type { ControlClass } from '../../ui/controls/ui';
import { IResourceMetadataUtils } from '../../ui/resources/IResourceMetadataUtils';

/** Answers for the folder that holds the scene of a control, and downloads it on request. */
export class RemoteLazyAssetsCommander {
  private readonly folders = inject(WebContentManagerResolver);
  private readonly metadata = inject(IResourceMetadataUtils);
  private readonly commander = inject(IRemoteAssetsCommander);
  private readonly log = new Logger('RemoteLazyAssetsCommander');

  isDownloadedUiControl(control: ControlClass): boolean {
    return !!this.folders.getFolderContent(this.folderOf(control));
  }

  /** Resolves with false when the scene cannot be downloaded now. */
  async preload(control: ControlClass): Promise<boolean> {
    try {
      await this.folders.loadFolderContentAsync(this.folderOf(control));
      return true;
    } catch (error) {
      if (isCanceled(error)) throw error;
      this.log.warn(`Could not download the scene of ${control.name}`, error);
      return false;
    }
  }

  /** Waits for the scene of the control; the rest of its package follows at the head of the queue. */
  isAvailableResource(control: ControlClass, type: RemoteAssetsType): Promise<boolean> {
    this.commander.checkToPrioritizeDownloading(type);
    return this.preload(control);
  }

  private folderOf(control: ControlClass) {
    return splitPath(this.metadata.getResourceMetadata(control).path).folder;
  }
}
export { RemoteLazyAssetsCommander as IRemoteLazyAssetsCommander };
