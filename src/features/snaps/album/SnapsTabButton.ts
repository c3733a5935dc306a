import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { BottomPanelTabButtonUiControl } from '../../common/bottomPanel/BottomPanelTabButtonUiControl';
import { tabButton } from '../../common/bottomPanel/TabButtonControllerBase';
import type { SnapsAlbumInfo } from '../data/snapsModels';
import { ISnapsService } from '../data/SnapsService';
import { OpenSnapsAlbumEvent } from '../events/snapsMessages';
import { IAlbumButtonLocation, SnapsFeatureReadyController } from '../snapsServices';
import { snapsTabButton } from './SnapsAlbum.scene';

export class SnapsTabButtonUiControl extends ui(BottomPanelTabButtonUiControl, snapsTabButton) {}

/** Its bubble counts the photos that the player has not looked at. */
export class SnapsTabButtonController extends tabButton({
  view: SnapsTabButtonUiControl,
  gate: SnapsFeatureReadyController,
}) {
  private readonly service = inject(ISnapsService);
  private readonly albumButtonLocation = inject(IAlbumButtonLocation);

  protected override async onInitializeAsync() {
    this.owns(this.service.album.changed.add(this.showNewPhotos, this, 'Could not count the new photos'));
  }

  protected override async setButtonStateAsync(token: CancellationToken) {
    const album = await this.service.getAlbumInfoAsync(token);
    if (!album) return this.setLockedState();
    this.view.setStateReady();
    return this.showNewPhotos(album);
  }

  protected onTabButtonClicked() {
    this.albumButtonLocation.albumButtonPosition = this.view.rootNode.getWorldCenterPosition();
    this.events.sendMessage(new OpenSnapsAlbumEvent());
  }

  private showNewPhotos(album: SnapsAlbumInfo | undefined) {
    this.showTipBubbleWithCount(album?.newPhotosCount ?? 0);
  }
}
