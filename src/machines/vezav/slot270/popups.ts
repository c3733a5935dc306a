import { IStageHolder } from '#app/stages/IStageHolder';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import { ControlNode } from '#engine/nodes/ControlNode';
import * as kit from '../../kit';
import { albumScene, bookFreeSpinsScene, bookWinScene, pageCompletedScene } from './Slot270.scene';

type ItemState = 'enable' | 'disable' | 'unlocked' | 'opened' | 'selected';

/** A page of the prize book, with its cards and the buttons that turn the pages. */
export class Slot270AlbumPopup extends ui(PopupV3Layout<unknown>, albumScene, {
  previousPageClicked: 'previousPageBtn',
  nextPageClicked: 'nextPageBtn',
}) {
  readonly selected = new Signal<[itemIndex: number]>();

  override initializeComponents() {
    super.initializeComponents();
    for (const [index, choose] of this.nodes.chooseButtons.entries())
      choose.clicked.add(() => this.selected.emit(index), this);
  }

  initializeNavigateButtons(pageIndex: number, lastPageIndex: number) {
    const { nextPageBtn, previousPageBtn } = this.nodes;
    const { ENABLE_STATE_ID, DISABLE_STATE_ID } = kit.DefaultPopupIds;
    const isLast = pageIndex >= lastPageIndex;
    if (lastPageIndex > 0) nextPageBtn.postStateMachineEvent(isLast ? DISABLE_STATE_ID : ENABLE_STATE_ID);
    previousPageBtn.postStateMachineEvent(pageIndex === 0 ? DISABLE_STATE_ID : ENABLE_STATE_ID);
  }
  initializePageState(pageIndex: number, itemState: ItemState, unlocked: boolean) {
    for (const choose of this.nodes.chooseButtons) choose.postStateMachineEvent(itemState);
    const { pages } = this.nodes;
    pages.postStateMachineEvent(kit.DefaultPopupIds.PAGE_PATTERN.replace('{0}', `${pageIndex}`) as 'page_0');
    if (unlocked)
      pages
        .findAllById(ControlNode, 'item')
        .find(({ active }) => active)
        ?.postStateMachineEvent('unlocked');
  }
}

export class Slot270FreeSpinsPopup extends ui(kit.UntypedPopupLayout, bookFreeSpinsScene) {
  init(count: number, multiplier: number) {
    this.setNumber('countTxt', count);
    this.setNumber('multiplier_txt', multiplier);
  }
}
export class Slot270PageCompletedPopup extends ui(Slot270FreeSpinsPopup, pageCompletedScene) {}
export class Slot270BookWinPopup extends ui(kit.UntypedPopupLayout, bookWinScene) {
  init(amount: number) {
    this.setWin(amount);
  }
}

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

abstract class BookPopupOpener<Values extends number[]> {
  private readonly popupController = inject(kit.SlotPopupController);
  private readonly controls = inject(kit.ISlotUiControlFactory);
  private readonly stageHolder = inject(IStageHolder);

  constructor(private readonly view: kit.PopupViewClass<kit.UntypedPopupLayout & { init(...values: Values): void }>) {}

  async showPopupAsync(...values: Values) {
    const { stageCancellationToken: token } = this.stageHolder.currentStage;
    using popup = await this.controls.createAndInitializeAsync(this.view, { token });
    popup.init(...values);
    await this.popupController.showAsyncV3(popup);
  }
}
/** Tells what the cards of one opening have won together. */
export class Slot270ValuePopupController extends BookPopupOpener<[amount: number]> {
  constructor() {
    super(Slot270BookWinPopup);
  }
}
/** Announces the super free spins of a completed page. */
export class Slot270TwoValuePopupController extends BookPopupOpener<[count: number, multiplier: number]> {
  constructor() {
    super(Slot270PageCompletedPopup);
  }
}
