import { ui } from '#app/ui/controls/ui';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { AlbumPage, OpenAlbumPageEvent } from '../common/album/albumMessages';
import { BottomPanelTabButtonUiControl } from '../common/bottomPanel/BottomPanelTabButtonUiControl';
import { tabButton } from '../common/bottomPanel/TabButtonControllerBase';
import { albumTabButton } from './Album.scene';
import { AlbumGate } from './albumGate';

export class AlbumTabButtonUiControl extends ui(BottomPanelTabButtonUiControl, albumTabButton) {}

export class AlbumTabButtonController extends tabButton({ view: AlbumTabButtonUiControl, gate: AlbumGate }) {
  protected onTabButtonClicked() {
    this.events.sendMessage(new OpenAlbumPageEvent(AlbumPage.MainPage, BlockingActionSource.UserClick));
  }
}
