import type { StageParams } from '#app/stages/params/StageParams';
import { IScreenFactory } from '#app/ui/popups/system/ScreenFactory';
import { handles, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import { guardAsync, runAndForget } from '#core/tasks/tasks';
import { PaymentError } from '#framework/enums/PaymentError';
import { IBenefitIconsController } from '../common/benefits/BenefitIconsController';
import { looksOf } from '../common/coinBox/coinBoxLooks';
import { AnswerSubStage } from '../common/coinBox/coinBoxViews';
import { EsWritersFactory } from '../common/payments/analytics/EsWritersFactory';
import { IDepositBoxVideoUrlProvider } from './DepositBoxFinishCollectVideoUrlProvider';
import { CompleteDepositBoxStageEvent, DepositBoxBuyFromScreenEvent } from './depositBoxMessages';
import type { DepositBoxSubStageParams, DepositBoxTryAgainParams } from './depositBoxParams';
import {
  DepositBoxFinishCollectScreen,
  DepositBoxInformationScreen,
  DepositBoxRecoveryPopup,
  DepositBoxTryAgainPopup,
} from './depositBoxViews';

type Params = DepositBoxSubStageParams;

/** Shows the box. It only asks for the purchase, and is closed by whoever makes it. */
export class DepositBoxSubStage extends AnswerSubStage<Params> {
  declare screen: DepositBoxInformationScreen | undefined;
  readonly depositBoxScreenInitialized = new Signal();
  private readonly bus = inject(IEventAggregator);
  private readonly writers = inject(EsWritersFactory);
  private readonly benefits = inject(IBenefitIconsController);

  chooseScreenState() {
    const { isMaxedOut, promoMultiplier, seedMultiplier, vaultSaleMultiplier, currencyInfo } = this.parameters;
    const promotions = {
      hasMoreCoins: promoMultiplier > 0,
      hasSeed: seedMultiplier > 0,
      hasSale: vaultSaleMultiplier > 0,
    };
    this.screen?.setState(looksOf({ isMaxedOut, oldCost: currencyInfo.oldCost, ...promotions }));
  }

  updatePaymentInfo(
    paymentPage: Params['paymentPage'] | undefined,
    currencyInfo: Params['currencyInfo'] | undefined,
    balanceWithPromotion: number,
  ) {
    const { screen, parameters } = this;
    if (!paymentPage || !currencyInfo || !screen) return;
    Object.assign(parameters, { paymentPage, currencyInfo, balanceWithPromotion });
    screen.cost = currencyInfo.cost;
    screen.oldCost = currencyInfo.oldCost;
    screen.setBalance(parameters.balance, balanceWithPromotion, parameters.promoMultiplier);
    screen.showPromocode(currencyInfo.promocodeDiscount);
    screen.showLayout(currencyInfo.promocodeDiscount > 0, balanceWithPromotion > parameters.balance, false);
    this.chooseScreenState();
  }

  handleCompleteDepositBoxStageEvent() {
    this.screen?.dismiss();
  }

  protected override createScreenAsync() {
    return this.controls.createAndInitializeAsync(DepositBoxInformationScreen);
  }

  protected override async initializeInternal() {
    const screen = this.screen!;
    const { paymentPage, currencyInfo, balanceWithPromotion, ...box } = this.parameters;
    const writer = this.writers.createPaymentsWriter(box.tranFunnelId);
    screen.seedMultiplier = box.seedMultiplier;
    this.updatePaymentInfo(paymentPage, currencyInfo, balanceWithPromotion);
    screen.showFill(box.balance, box.cap);
    const isMigrating = (box.migrationEndDate?.getTime() ?? 0) > Date.now();
    screen.showTimer(isMigrating ? box.migrationEndDate : undefined, () => screen.migrationEnded.emit());
    screen.migrationEnded.add(screen.dismiss, screen);
    screen.closePressed.add(screen.dismiss, screen);
    screen.confirmPressed.add(() => {
      writer.postPaymentPageUserActionEvent(this.parameters.paymentPage, this.parameters.currencyInfo, true);
      this.bus.sendMessage(new DepositBoxBuyFromScreenEvent());
    }, this);
    this.owns(
      this.bus.addListener({
        handle: handles(this, on(CompleteDepositBoxStageEvent, this.handleCompleteDepositBoxStageEvent)),
      }),
    );

    screen.purchases_Show();
    screen.nodes.benefitTooltipButton.visible = false; // Each icon explains itself.
    this.benefits.initialize(screen.nodes.benefitIconsHolder, paymentPage.qlmMultiplier);
    const benefits = { purchaseAmount: currencyInfo.cost, bundleRewards: paymentPage.options[0]?.bundleRewards };
    await guardAsync(this, 'Could not show the benefits', () =>
      this.benefits.setBenefitIconsStateAsync(benefits, this.cancellationToken),
    );
    writer.postPaymentPageImpressionEvent(paymentPage, currencyInfo, true);
    this.depositBoxScreenInitialized.emit();
  }
}

export class DepositBoxFinishCollectSubStage extends AnswerSubStage<{ readonly coins: number }> {
  private readonly videoUrls = inject(IDepositBoxVideoUrlProvider);

  protected override async createScreenAsync() {
    const screen = await this.controls.createAndInitializeAsync(DepositBoxFinishCollectScreen);
    runAndForget(this.playAsync(screen), this, 'Could not play the clip of the open box');
    return screen.showCoins(this.parameters.coins);
  }

  private async playAsync(screen: DepositBoxFinishCollectScreen) {
    await screen.playAsync(await this.videoUrls.getVideoUrl(), this.cancellationToken);
  }
}

export class DepositBoxRecoverySubStage extends AnswerSubStage<StageParams> {
  protected override createScreenAsync() {
    return this.controls.createAndInitializeAsync(DepositBoxRecoveryPopup);
  }
}

export class DepositBoxTryAgainSubStage extends AnswerSubStage<DepositBoxTryAgainParams> {
  private readonly screens = inject(IScreenFactory);

  /** A purchase that is not verified yet may still arrive, so the box is not offered a second time. */
  protected override async createScreenAsync() {
    if (this.parameters.error === PaymentError.VerificationFailed) return await this.screens.purchaseInProgressPopup();
    return await this.controls.createAndInitializeAsync(DepositBoxTryAgainPopup);
  }
}
