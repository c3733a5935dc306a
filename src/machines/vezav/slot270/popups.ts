import { IStageHolder } from '#app/stages/IStageHolder';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import * as kit from '../../kit';
import { albumScene, bookFreeSpinsScene, bookWinScene, pageCompletedScene } from './Slot270.scene';

export class Slot270AlbumPopup extends ui(kit.PrizeBookPopup, albumScene) {}

export class Slot270FreeSpinsPopup extends ui(kit.UntypedPopupLayout, bookFreeSpinsScene) {
  init(count: number, multiplier: number) {
    this.setNumber('countTxt', count);
    this.setNumber('multiplier_txt', multiplier);
  }
}
export class Slot270PageCompletedPopup extends ui(Slot270FreeSpinsPopup, pageCompletedScene) {}
export class Slot270BookWinPopup extends ui(kit.BookWinPopup, bookWinScene) {}

/** Announces the free spins of a card. */
export class Slot270ModalPopupController {
  private readonly uiControlFactory = inject(kit.ISlotUiControlFactory);
  private readonly stageHolder = inject(IStageHolder);

  async showPopupAsync(first: number, second: number) {
    const { stageCancellationToken: token, screen } = this.stageHolder.currentStage;
    using popup = await this.uiControlFactory.createAndInitializeAsync(Slot270FreeSpinsPopup, { token });
    popup.init(first, second);
    await screen!.showModalPopupV3Async(popup, token, kit.featureShowing(popup));
  }
}

/** Announces the super free spins of a completed page. */
export class Slot270TwoValuePopupController extends kit.BookPopupOpener<[count: number, multiplier: number]> {
  constructor() {
    super(Slot270PageCompletedPopup);
  }
}
