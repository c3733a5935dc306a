import type { IMarketingAreaItem } from '#app/lobby/hosted/IMcaGroupController';
import { ILobbyIconModelFactory } from '#app/lobby/icons/LobbyIconModelFactory';
import { IconModel } from '#app/lobby/icons/SlotModel';
import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { SECOND } from '#core/dates';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import { waitForAsync } from '#core/signals/waitFor';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { runAndForget } from '#core/tasks/tasks';
import type { InAppMessage } from '#framework/api/inapp/InAppMessage';
import { MessageActionUtils } from '#framework/api/inapp/MessageActionUtils';
import { ILoadImageHelper } from '#framework/assets/images/ILoadImageHelper';
import { MessageAction } from '#framework/enums/MessageAction';
import { PaymentType } from '#framework/enums/PaymentType';
import { TransactionSource } from '#framework/enums/TransactionSource';
import { CountdownWrapper } from '#framework/util/CountdownWrapper';
import { UserCenterCloseInboxPopupEvent } from '../../common/bottomPanel/userCenter';
import { InAppsShowedEvent } from '../../common/inApp/inAppMessages';
import { IInAppMessageActionHandler } from '../../common/inApp/inAppServices';
import { EsWritersFactory } from '../../common/payments/analytics/EsWritersFactory';
import { PaymentPageCache } from '../../common/payments/pages/PaymentPageCache';
import { groupBanner, inboxBanner, mainBanner } from '../InApp.scene';
import { parseId } from '../InAppMessageActionHandler';
import { McaMachineOverlayUiControl } from './McaMachineOverlayUiControl';

export class FaceLiftMainUiControl extends ui(SceneUiControlBase, mainBanner) {}
export class FaceLiftGroupUiControl extends ui(SceneUiControlBase, groupBanner) {}
export class InboxBannerUiControl extends ui(SceneUiControlBase, inboxBanner) {}

const usualShowSeconds = 6;

/** Shows the banners of one group in turn, and follows the one that is pressed. */
export class MarketingAreaPlaceItem implements IMarketingAreaItem {
  readonly openPaymentPage = new Signal<[funnelId: string, source: TransactionSource]>();
  lastShownMca: IMarketingAreaItem['lastShownMca'];

  private readonly events = inject(IEventAggregator);
  private readonly handler = inject(IInAppMessageActionHandler);
  private readonly writers = inject(EsWritersFactory);
  private readonly controls = inject(IUiControlFactory);
  private readonly iconModels = inject(ILobbyIconModelFactory);
  private readonly paymentPageCache = inject(PaymentPageCache);
  private readonly images = inject(ILoadImageHelper);
  private readonly rotation = new CountdownWrapper();
  private readonly press = new LockWithCancellation();
  private readonly reported = new Set<InAppMessage>();
  private messages: readonly InAppMessage[] = [];
  private shown: InAppMessage | undefined;
  private overlay: McaMachineOverlayUiControl | undefined;

  constructor(private readonly control: FaceLiftMainUiControl | FaceLiftGroupUiControl | InboxBannerUiControl) {}

  get rootNode() {
    return this.control.rootNode;
  }

  get isDisposed() {
    return this.control.isDisposed;
  }

  /** Resolves to whether there is something to show. */
  async initializeAsync(messages: readonly InAppMessage[]) {
    const { overlayHolder, bannerBtn } = this.control.nodes;
    this.messages = messages;
    this.control.disposing.add(this.release, this);
    this.overlay = await this.controls.createAndInitializeAsync(McaMachineOverlayUiControl, { parent: overlayHolder });
    bannerBtn.clicked.add(this.followAsync, this, 'Could not follow the banner');
    await this.updatePlaceItem();
    return !!this.shown;
  }

  /** Switches to the next banner that has not expired. */
  async updatePlaceItem() {
    const running = this.messages.filter(({ isExpired }) => !isExpired);
    const message = running[(running.indexOf(this.shown!) + 1) % running.length];
    this.rootNode.visible = !!message;
    if (!message) return;
    const { data, url = '' } = message;
    const { image, bannerText } = this.control.nodes;
    await this.images.loadImageAsync(image, url, this.press.token);
    this.shown = message;
    bannerText.text = data.title ?? '';
    const id = parseId(data.actionData);
    const isMachine = data.action === MessageAction.OpenMachine && id !== undefined;
    this.overlay?.setModel(isMachine ? new IconModel(this.iconModels.getMcaSlotModel(id)) : undefined);
    const page = this.paymentPageCache.getPaymentPage(PaymentType.Coins);
    const currencyInfo =
      data.action === MessageAction.OpenBuyCoins
        ? page?.currencyCostInfos?.find(({ optionId }) => optionId === id)
        : undefined;
    this.lastShownMca = { paymentPageId: String(page?.paymentPageId ?? ''), currencyInfo };
    if (!this.reported.has(message)) this.events.sendMessage(new InAppsShowedEvent(message.id));
    this.reported.add(message);
    const next = () => runAndForget(this.updatePlaceItem(), this, 'Could not switch the banner');
    this.rotation.initialize(undefined, SECOND * Math.max(1, data.showTime || usualShowSeconds), next);
  }

  dispose() {
    this.control.dispose();
  }

  private async followAsync() {
    using _ = this.press.firstOnly();
    const message = this.shown;
    if (!message || message.isExpired) return;
    if (this.control instanceof InboxBannerUiControl) {
      // The inbox holds the queue of popups, which whatever the banner opens may have to join.
      const closing = waitForAsync(this.control.disposing);
      this.events.sendMessage(new UserCenterCloseInboxPopupEvent());
      await closing;
    }
    const writer = this.writers.createInAppPaymentWriter(undefined, MessageActionUtils.isPaymentAction(message.data));
    // Only the main group's purchases go through the lobby.
    if (message.data.action !== MessageAction.OpenBuyCoins || !(this.control instanceof FaceLiftMainUiControl)) {
      return await this.handler.handleAsync(message, writer);
    }
    writer.postInAppUserActionEvent(message, 'UserClick');
    this.openPaymentPage.emit(writer.tranFunnelId, TransactionSource.Unknown);
  }

  private release() {
    this.rotation.dispose();
    this.press.dispose();
    this.images.dispose();
  }
}
