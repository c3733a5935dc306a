import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { guardAsync, runAndForget } from '#core/tasks/tasks';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { InAppMessage } from '#framework/api/inapp/InAppMessage';
import { CoinsCurrencyInfo } from '#framework/api/payments/currencyInfos';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import type { TransactionSource } from '#framework/enums/TransactionSource';
import { InAppUtils } from '#framework/services/inapp/InAppUtils';
import type { RemoveInAppEvent } from '#framework/services/inapp/RemoveInAppEvent';
import { RoomName } from '../../stages/params/RoomName';
import type { IViewContext } from '../../ui/showing/IViewContext';
import type { ILobbyTopPanel } from '../ILobbyTopPanel';
import { InAppsBannerReceivedEvent } from '../lobbyEvents';
import { IMcaCoinsPurchase } from './IMcaGroupController';
import { InAppsListener } from './InAppsListener';
import { IInAppPopupController } from './lobbyFlows';
import { MarketingArea } from './MarketingArea';

interface ILobby {
  readonly screen: IViewContext & { readonly currentRoom: RoomName; readonly mcaHolder: ContainerNode };
  readonly cancellationToken: CancellationToken;
  readonly isDisposed: boolean;
  readonly isStageAlive: boolean;
}

/** Hands the in-app messages to the banners beside the pages, to the store and to the popups. */
export class LobbyInApps {
  private readonly eventAggregator = inject(IEventAggregator);
  private readonly inAppPopups = inject.optional(IInAppPopupController);
  private readonly coinsPurchase = inject.optional(IMcaCoinsPurchase);
  private readonly listener = new InAppsListener();
  private readonly marketingArea = new MarketingArea();

  constructor(
    private readonly stage: ILobby,
    private readonly topPanel: ILobbyTopPanel | undefined,
  ) {
    this.listener.newInAppsReceived.add(this.onNewInAppsReceived, this, 'Could not show the in-app messages');
    this.marketingArea.openPaymentPage.add(this.onOpenMcaPaymentPage, this, 'Could not open the payment page');
  }

  subscribe() {
    this.listener.subscribe();
  }

  unload() {
    this.listener.dispose();
    this.removeArea();
  }

  removeArea() {
    this.marketingArea.remove();
  }

  async onNewInAppsReceived(received: readonly (InAppMessage | undefined)[]) {
    const messages = received.filter((message) => message !== undefined);
    runAndForget(this.updateMarketingAreaAsync(messages), this, "Can't update marketing area");
    const banners = messages.filter(({ data }) => InAppUtils.isStoreBannerInApp(data.type));
    if (banners.length) {
      const sending = this.eventAggregator.sendMessageAsync(new InAppsBannerReceivedEvent(banners));
      runAndForget(sending, this, 'Could not hand on the banners of the store');
    }
    const popups = messages.filter((message) => !InAppUtils.isJourneyInAppMessage(message));
    const { AsyncPopup } = BlockingActionSource;
    // What has no turn before the player leaves is shown in the next lobby.
    await this.inAppPopups?.showInAppPopups(popups, { isFeatured: false, source: AsyncPopup });
  }

  async handleRemoveInAppEvent({ inApps }: RemoveInAppEvent) {
    if (this.stage.isDisposed) return;
    this.marketingArea.removeMessages(inApps);
    if (this.stage.screen.currentRoom === RoomName.Lobby) await this.rebuildMarketingAreaAsync();
  }

  async onOpenMcaPaymentPage(funnelId: string, source: TransactionSource) {
    const { coinsPurchase } = this;
    const { paymentPageId = '', currencyInfo } = this.marketingArea.mainItem?.lastShownMca ?? {};
    if (coinsPurchase && currencyInfo instanceof CoinsCurrencyInfo) {
      const buy = () => coinsPurchase.buyCoinsAsync(paymentPageId, currencyInfo, funnelId);
      await guardAsync(this, "Can't update marketing area", buy);
    } else {
      await this.topPanel?.openCoinStoreAsync(funnelId, source, BlockingActionSource.AsyncPopup);
    }
  }

  private async updateMarketingAreaAsync(messages: readonly InAppMessage[]) {
    await this.marketingArea.takeMessagesAsync(messages, this.stage.cancellationToken);
    if (this.stage.screen.currentRoom === RoomName.Lobby) await this.rebuildMarketingAreaAsync();
  }

  async rebuildMarketingAreaAsync() {
    if (this.stage.isStageAlive) await this.marketingArea.buildAsync(this.stage.screen.mcaHolder);
  }
}
