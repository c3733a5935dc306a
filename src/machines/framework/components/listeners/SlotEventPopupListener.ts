import type { PopupLayoutBase } from '#app/ui/popups/PopupLayoutBase';
import { type IListener, handles, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { type CancellationToken, CancellationTokenSource } from '#core/tasks/CancellationToken';
import { BlockingActionQueue } from '#framework/services/blocking/BlockingActionQueue';
import {
  SlotEventsPopupIsClosed,
  SlotEventsPopupIsOpened,
  SlotEventsSlotClosed,
} from '../../core/messages/slotMessages';
import { waitForReaderAsync } from '../../core/support/waitForReaderAsync';
import type { SlotListenerContext } from '../../screen/popups/slotListeners';
import { ExtraWinAmount } from '../../wins/extraWins/ExtraWinAmount';
import { FreeSpinsSceneSwitcher } from '../../wins/mystery/sceneSwitchers';
import { type PopupViewClass, UntypedPopupLayout, featureShowing } from '../popups/FeaturePopupLayout';
import { type IPopupMessage, SlotEventsListenerPopupClosed } from '../popups/popupMessages';

/** What the slot stage has handed over. It is there before the first listener is built. */
export class SlotListenerContextHolder {
  context!: SlotListenerContext;
}

export abstract class SlotPopupControllerBase {
  needSendCloseEvent = true;

  protected readonly eventAggregator = inject(IEventAggregator);
  protected readonly context = inject(SlotListenerContextHolder).context;
  protected readonly screen = this.context.screen;
  protected readonly screenFactory = this.context.screenFactory;
  protected readonly currentSlot = this.context.currentSlot;
  protected readonly cancellationToken = this.context.cancellationToken;

  protected removePopup(popup: PopupLayoutBase<any> | undefined) {
    popup?.dispose();
  }
}

/**
 * Shows a popup over the machine for each message of one class, and lets the sender go on when it has closed.
 *
 *     export class Slot240WinListener extends SlotEventPopupListener<Slot240WinPopup, Slot240Win> {
 *       constructor() { super(Slot240WinPopup, Slot240Win); }
 *       protected override initializePopup(popup: Slot240WinPopup, message: Slot240Win) { popup.init(message); }
 *     }
 */
export class SlotEventPopupListener<V extends PopupLayoutBase<any>, M extends object>
  extends SlotPopupControllerBase
  implements IListener
{
  readonly handle: IListener['handle'];

  private readonly popupQueue = inject(BlockingActionQueue);
  private readonly extraWin = inject.lazy(ExtraWinAmount);
  private readonly untilSlotClosed = CancellationTokenSource.createLinkedTokenSource(this.cancellationToken);

  constructor(
    protected readonly popupClass: PopupViewClass<V>,
    messageType: new (...values: any[]) => M,
  ) {
    super();
    this.handle = handles(
      this,
      on(messageType, (message) => this.showPopupAsync(message), 'Could not show the popup'),
      on(SlotEventsSlotClosed, () => this.untilSlotClosed.cancel()),
    );
  }

  dispose() {
    this.untilSlotClosed.cancel();
    this.untilSlotClosed.dispose();
  }

  protected verifyPopupCanShow(_message: M) {
    return true;
  }

  protected initializePopup(_popup: V, _message: M) {}

  protected releaseMessage(message: M) {
    (message as IPopupMessage).awaiter?.release();
  }

  protected sendCloseMessage(message: M) {
    this.eventAggregator.sendMessage(new SlotEventsListenerPopupClosed(message));
  }

  protected showFreeSpinsBg() {
    this.currentSlot.scope.resolve(FreeSpinsSceneSwitcher).showFreeSpinsBg();
  }

  protected createPopupAsync(token: CancellationToken): Promise<V> {
    return this.screenFactory.createAndInitializeAsync(this.popupClass, { token });
  }

  protected async showPopupAsync(message: M) {
    (message as IPopupMessage).isTaken = true;
    let isShown = false;
    try {
      isShown = !this.untilSlotClosed.token.isCancellationRequested && this.verifyPopupCanShow(message);
      if (isShown) await this.presentAsync(message, this.untilSlotClosed.token);
    } finally {
      this.releaseMessage(message);
    }
    if (isShown && this.needSendCloseEvent) this.sendCloseMessage(message);
  }

  private async presentAsync(message: M, token: CancellationToken) {
    let popup: V | undefined;
    this.eventAggregator.sendMessage(new SlotEventsPopupIsOpened());
    try {
      await waitForReaderAsync(this.popupQueue, token);
      popup = await this.createPopupAsync(token);
      this.initializePopup(popup, message);
      if (popup instanceof UntypedPopupLayout && popup.toldWin) this.extraWin().leaveOut(popup.toldWin);
      popup.onOpened.add(this.context.raiseToTop, this);
      await this.screen.showModalPopupV3Async(
        popup,
        token,
        popup instanceof UntypedPopupLayout ? featureShowing(popup) : undefined,
      );
    } finally {
      this.removePopup(popup);
      this.eventAggregator.sendMessage(new SlotEventsPopupIsClosed());
    }
  }
}
