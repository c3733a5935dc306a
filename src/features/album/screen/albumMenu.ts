import { ICreateControllerCommand } from '#app/ui/controllers/ICreateControllerCommand';
import { ui } from '#app/ui/controls/ui';
import { OverlaySettings } from '#app/ui/overlay/OverlaySettings';
import { popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import { howToPlay } from '../../common/tutorials/HowToPlayPopup';
import { albumMenu, albumTutorial } from '../Album.scene';
import { CollectiblesHistoryController } from '../chests/recentChests';
import { AlbumExceptionHandler, AlbumLocalInfoStorage, ICollectiblesEventStream } from '../data/albumServices';

export class AlbumTutorialUiControl extends ui(PopupV3Layout, albumTutorial) {}

export class AlbumTutorialController extends howToPlay({ view: AlbumTutorialUiControl, pages: 3 }) {
  private readonly eventStream = inject(ICollectiblesEventStream);

  protected override async changePageAsync(page: number) {
    await super.changePageAsync(page);
    this.eventStream.openTutorialPage(page);
  }
}

export class AlbumMenuUiControl extends ui(PopupV3Layout, albumMenu) {}

export class AlbumMenuController extends popup({ view: AlbumMenuUiControl, errors: AlbumExceptionHandler }) {
  private readonly local = inject(AlbumLocalInfoStorage);
  private readonly children = inject(ICreateControllerCommand);
  private readonly eventStream = inject(ICollectiblesEventStream);

  protected override async onInitializeAsync() {
    const { autoCloseBox, collapseBox, historyBtn, howToPlayBtn, closeBtn } = this.view.nodes;
    const place = { parent: this, overlay: OverlaySettings.SPINNER_OVERLAY };
    autoCloseBox.checked = this.local.info.shouldChestPopupBeAutoClosed;
    collapseBox.checked = this.local.info.collapsesChests;
    autoCloseBox.clicked.add(() => this.local.change({ shouldChestPopupBeAutoClosed: autoCloseBox.checked }), this);
    collapseBox.clicked.add(() => this.local.change({ collapsesChests: collapseBox.checked }), this);
    historyBtn.clicked.add(
      () => this.children.createAndAddControllerAsync(CollectiblesHistoryController, place),
      this,
      'Could not show the recent chests',
    );
    howToPlayBtn.clicked.add(this.eventStream.howToPlayButtonClicked, this.eventStream);
    howToPlayBtn.clicked.add(() => this.children.createAndAddControllerAsync(AlbumTutorialController, place), this);
    closeBtn.clicked.add(this.view.dismiss, this.view);
  }
}
