import type { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { ui } from '#app/ui/controls/ui';
import type { IOverlayController } from '#app/ui/overlay/IOverlayController';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import type { IViewContext } from '#app/ui/showing/IViewContext';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import { StdTilesCurrencyInfo } from '#framework/api/payments/currencyInfos';
import { ICurrencyRenderingStrategy } from '#framework/api/payments/CurrencyRenderingStrategy';
import { PaymentType } from '#framework/enums/PaymentType';
import { PurchasePopupResult } from '#framework/enums/PurchasePopupResult';
import { SkuId } from '#framework/enums/SkuId';
import { TransactionSource } from '#framework/enums/TransactionSource';
import { paymentPagePopup } from '../../common/payments/pages/PaymentPagePopupControllerBase';
import { showGoods } from '../../common/payments/pages/showGoods';
import { injectIconBuilder, IPlainIconFactory } from '../../common/rewards/icons/iconKinds';
import { ISpotTheDiffService } from '../data/SpotTheDiffService';
import { SpotTheDiffExceptionHandler } from '../data/spotTheDiffServices';
import { spotTheDiffPaymentPage } from '../SpotTheDiff.scene';

export class SpotTheDiffPaymentPageUiControl extends ui(PopupV3Layout<PurchasePopupResult>, spotTheDiffPaymentPage, {
  closeClicked: 'closeBtn',
}) {
  override defaultResult = PurchasePopupResult.UserCanceled;

  showOffers(options: readonly StdTilesCurrencyInfo[], prices: ICurrencyRenderingStrategy) {
    const goods = options.map(({ stdTilesSkuData, cost }) => ({ amount: stdTilesSkuData?.amount ?? 0, cost }));
    showGoods(this.nodes, goods, prices);
  }
}

/** Sells tiles. */
export class SpotTheDiffPaymentPageController extends paymentPagePopup({
  view: SpotTheDiffPaymentPageUiControl,
  errors: SpotTheDiffExceptionHandler,
  page: { sells: PaymentType.StdTiles },
  currency: StdTilesCurrencyInfo,
  source: TransactionSource.Unknown,
}) {
  private readonly prices = inject(ICurrencyRenderingStrategy);
  private readonly service = inject(ISpotTheDiffService);
  private readonly createIcons = injectIconBuilder(IPlainIconFactory);

  protected override async onInitializeAsync() {
    const { view, options } = this;
    view.showOffers(options, this.prices);
    for (const [place, option] of options.entries()) {
      view.nodes.buyBtns[place]?.clicked.add(() => this.buyAsync(option), this, 'Could not buy the tiles');
    }
    view.closeClicked.add(view.dismiss, view);
    await whenAll(
      (this.paymentFlow.paymentPage?.options ?? []).map(async ({ bundleRewards }, place) => {
        const holder = view.nodes.extrasHolders[place];
        const extras = bundleRewards.shallowCopy();
        extras.detach([SkuId.StdTiles]);
        if (holder && !extras.isEmpty) await this.createIcons.buildIconsAsync(holder, extras);
      }),
    );
  }

  protected override async onPurchasedAsync() {
    await this.service.refreshAsync();
  }
}

/** Opens the page under the overlay, and resolves when the player has left it. */
export async function openTilesPageAsync(
  controllers: IControllerFactory,
  overlays: IOverlayController,
  context: IViewContext,
  token: CancellationToken,
) {
  using _ = overlays.showGlobalOverlay({ name: 'SpotTheDiffTiles', delay: 300 });
  await controllers.createEx(SpotTheDiffPaymentPageController).withContext(context).runAsync(token);
}
