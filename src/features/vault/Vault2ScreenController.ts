import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { popup } from '#app/ui/popups/Popup';
import { IScreenFactory } from '#app/ui/popups/system/ScreenFactory';
import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { guardAsync } from '#core/tasks/tasks';
import { IRemoteAssetsCommander } from '#framework/assets/IRemoteAssetsCommander';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { SkuId } from '#framework/enums/SkuId';
import { waitForIconsAsync } from '../common/benefits/iconPatience';
import { looksOf } from '../common/coinBox/coinBoxLooks';
import { EsWritersFactory } from '../common/payments/analytics/EsWritersFactory';
import {
  HPosition,
  PpWidgetController,
  PpWidgetControllerParams,
  VPosition,
} from '../common/rewards/icons/PpWidgetController';
import {
  Vault2BuyEvent,
  Vault2BuySource,
  Vault2CloseScreenEvent,
  type Vault2ScreenParams,
  Vault2ScreenType,
} from './vaultRecords';
import { Vault2ConfirmationPopup, Vault2InformationScreen } from './vaultViews';

/** Shows the vault. It only asks for the purchase, and is closed by whoever makes it. */
export class Vault2ScreenController extends popup({ view: Vault2InformationScreen }) {
  override readonly handle = handles(
    this,
    on(Vault2CloseScreenEvent, () => this.view.dismiss()),
  );
  private readonly remoteAssets = inject(IRemoteAssetsCommander);
  private readonly screens = inject(IScreenFactory);
  private readonly writers = inject(EsWritersFactory);
  private readonly controllers = inject(IControllerFactory);

  constructor(private readonly parameters: Vault2ScreenParams) {
    super();
  }

  private get option() {
    return this.parameters.paymentPage.options[0]!;
  }

  private get sells() {
    return this.parameters.screenType === Vault2ScreenType.Information;
  }

  private get writer() {
    return this.writers.createPaymentsWriter(this.parameters.tranFunnelId);
  }

  protected override async onInitializeAsync() {
    const { view } = this;
    const { info, balanceWithPromo } = this.parameters.state;
    view.setBalance(info.balance, balanceWithPromo, info.superSizedMultiplier);
    view.showFill(info.balance, info.cap);
    if (this.sells) this.showOffer();
    else view.layoutRoot_Introduction();
    this.servePresses(view.confirmPressed, this.confirmAsync, 'Could not buy the vault');
    this.servePresses(view.closePressed, this.closeAsync, 'Could not close the vault');
    if (this.sells) {
      await waitForIconsAsync(guardAsync(this, 'Could not show the benefits', () => this.showBenefitsAsync()));
    }
  }

  private showOffer() {
    const { view } = this;
    const { state, paymentPage } = this.parameters;
    const { currencyInfo, oldCost } = this.option;
    view.cost = currencyInfo.cost;
    view.oldCost = oldCost;
    view.seedMultiplier = state.info.kickstartMultiplier;
    view.setState(
      looksOf({
        isMaxedOut: state.info.capReached,
        hasMoreCoins: state.hasSuperSizedPromotion,
        hasSeed: state.hasKickstartPromotion,
        hasSale: state.hasVaultSalePromotion,
        oldCost,
      }),
    );
    view.showTimer(state.isTimerEnabled ? state.info.resetEndDate : undefined, () => view.dismiss());
    view.showPromocode(currencyInfo.promocodeDiscount);
    view.showLayout(currencyInfo.promocodeDiscount > 0, state.hasSuperSizedPromotion, oldCost > 0);
    this.writer.postPaymentPageImpressionEvent(paymentPage, currencyInfo, true);
  }

  private async showBenefitsAsync() {
    if (!this.remoteAssets.isDownloaded(RemoteAssetsType.BenefitIcons)) return;
    const { view } = this;
    const { benefitIconsHolder, benefitTooltipButton, benefitTooltipHolder } = view.nodes;
    const rewards = this.option.bundleRewards.shallowCopy();
    rewards.detach([SkuId.Vault2Break]); // The screen itself shows the vault.
    const parameters = new PpWidgetControllerParams(rewards, benefitIconsHolder);
    const benefits = await this.controllers.createEx(PpWidgetController, parameters).buildAsync(this.disposeToken);
    this.addController(benefits);
    benefitTooltipButton.clicked.add(
      () => benefits.showTooltipAsync(benefitTooltipHolder, VPosition.Top, HPosition.Right),
      this,
      'Could not explain the benefits',
    );
    view.purchases_Show();
  }

  private async confirmAsync() {
    if (!this.sells) return this.view.dismiss();
    const { paymentPage } = this.parameters;
    const { currencyInfo } = this.option;
    // An option without a price only stands in for a page that is not set up.
    if (currencyInfo.cost <= 0) {
      using notice = await this.screens.ppUpgradedPopup(this.disposeToken);
      return await this.screen.showModalPopupV3Async(notice, this.disposeToken);
    }
    this.writer.postPaymentPageUserActionEvent(paymentPage, currencyInfo, true);
    this.events.sendMessage(new Vault2BuyEvent(paymentPage, Vault2BuySource.Screen));
  }

  /** A player who is about to lose a full vault is asked first. */
  private async closeAsync() {
    const { state, paymentPage } = this.parameters;
    if (this.sells && state.info.capReached && state.isTimerEnabled) {
      using question = await this.controls.createAndInitializeAsync(Vault2ConfirmationPopup, { token: this.stopToken });
      if (!(await this.screen.showModalPopupV3Async(question, this.stopToken))) return;
    }
    if (this.sells) this.writer.postPaymentPageUserActionEvent(paymentPage, undefined, false);
    this.view.dismiss();
  }
}
