import { inject } from '#core/di/inject';
import { whenAll } from '#core/tasks/tasks';
import { PalaceGoldiesCurrencyInfo } from '#framework/api/payments/currencyInfos';
import { ICurrencyRenderingStrategy } from '#framework/api/payments/CurrencyRenderingStrategy';
import { PaymentType } from '#framework/enums/PaymentType';
import { SkuId } from '#framework/enums/SkuId';
import { TransactionSource } from '#framework/enums/TransactionSource';
import { IBenefitIconsController } from '../../common/benefits/BenefitIconsController';
import type { PaymentPageOption } from '../../common/payments/pages/PaymentPageModel';
import { paymentPagePopup } from '../../common/payments/pages/PaymentPagePopupControllerBase';
import { PalaceExceptionHandler } from '../data/PalaceExceptionHandler';
import { PalaceGoldiesPageUiControl } from './starsControls';

/** Sells stars and boosters of the palace. Its result is how many stars were bought. */
export class PalaceGoldiesPageController extends paymentPagePopup({
  view: PalaceGoldiesPageUiControl,
  errors: PalaceExceptionHandler,
  page: { sells: PaymentType.PalaceGoldies },
  currency: PalaceGoldiesCurrencyInfo,
  source: TransactionSource.Unknown,
  result: (_status, purchase): number => purchase?.palaceGoldiesSkuData?.amount ?? 0,
}) {
  private readonly prices = inject(ICurrencyRenderingStrategy);
  private readonly createBenefits = inject.factory(IBenefitIconsController);

  protected override async onInitializeAsync() {
    const { view, options } = this;
    view.showOffers(options, this.prices);
    for (const [place, option] of options.entries()) {
      view.nodes.buyBtns[place]?.clicked.add(() => this.buyAsync(option), this, 'Could not buy the stars');
    }
    view.closeClicked.add(view.dismiss, view);
    await whenAll(
      (this.paymentFlow.paymentPage?.options ?? []).map((option, place) => this.showExtrasAsync(option, place)),
    );
  }

  /** What comes with the stars. */
  private async showExtrasAsync(option: PaymentPageOption<PalaceGoldiesCurrencyInfo>, place: number) {
    const holder = this.view.nodes.extrasHolders[place];
    const bundleRewards = option.bundleRewards.shallowCopy();
    bundleRewards.detach([SkuId.PalaceGoldies]);
    if (!holder || bundleRewards.isEmpty) return;
    const benefits = this.createBenefits();
    benefits.initialize(holder, this.paymentFlow.paymentPage?.qlmMultiplier);
    await benefits.setBenefitIconsStateAsync(
      { purchaseAmount: option.currencyInfo.cost, bundleRewards },
      this.disposeToken,
    );
  }
}
