import type { TopPanelUiControl } from '#app/topPanel/TopPanelUiControl';
import { handles, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { DisposableStore } from '#core/DisposableStore';
import { DepositBoxPromotionState } from '#framework/enums/DepositBoxPromotionState';
import { CoinBoxPromotionIndicator } from '../common/coinBox/CoinBoxPromotionIndicator';
import { PromotionVaultMoreCoins } from '../common/coinBox/coinBoxPromotions';
import { CoinBoxWidgetTimer } from '../common/coinBox/CoinBoxWidgetTimer';
import { OnDepositBoxWidgetClickEvent } from './depositBoxMessages';
import { DepositBoxPromotionUpdatedMessage } from './DepositBoxPromotionNotifier';

/** Dresses the top panel's vault button as the deposit box. */
export class DepositBoxWidgetManager {
  readonly handle = handles(this, on(DepositBoxPromotionUpdatedMessage, this.showPromotion));
  private readonly events = inject(IEventAggregator);
  private readonly promotionIndicator = new CoinBoxPromotionIndicator(PromotionVaultMoreCoins);
  private readonly timer = new CoinBoxWidgetTimer();
  private readonly subscriptions = new DisposableStore();

  constructor(readonly panel: TopPanelUiControl) {
    this.subscriptions.addAll(
      panel.vault2Button.clicked.add(() => this.events.sendMessage(new OnDepositBoxWidgetClickEvent()), this),
      this.events.addListener(this),
    );
  }

  chooseInitState(isMaxedOut: boolean, isLobby: boolean, isDownloaded: boolean, isOpened: boolean) {
    this.panel.setVault2WidgetState(false, isMaxedOut, isDownloaded, isOpened, false, isLobby);
  }

  chooseSpinState(isMaxedOut: boolean, hasGrown: boolean, isDownloaded: boolean, isOpened: boolean) {
    this.panel.setVault2WidgetState(false, isMaxedOut, isDownloaded, isOpened, hasGrown);
  }

  setMigrationTimer(isShown: boolean, end: Date | undefined) {
    this.timer.set(this.panel, isShown ? end : undefined);
  }

  dispose() {
    this.subscriptions.clear();
    this.promotionIndicator.dispose();
    this.timer.dispose();
  }

  private showPromotion({ info: { promotions, percent, multiplier } }: DepositBoxPromotionUpdatedMessage) {
    const hasSale = promotions.includes(DepositBoxPromotionState.VaultSale);
    this.promotionIndicator.show(this.panel, { hasSale, percent, seedMultiplier: multiplier });
  }
}
