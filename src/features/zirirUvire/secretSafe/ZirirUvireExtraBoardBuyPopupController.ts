import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import { ZirirUvireSecretSafeCurrencyInfo } from '#framework/api/payments/currencyInfos';
import { ICurrencyRenderingStrategy } from '#framework/api/payments/CurrencyRenderingStrategy';
import { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import { PaymentType } from '#framework/enums/PaymentType';
import { PurchasePopupResult } from '#framework/enums/PurchasePopupResult';
import { TransactionSource } from '#framework/enums/TransactionSource';
import { paymentPagePopup } from '../../common/payments/pages/PaymentPagePopupControllerBase';
import { injectIconBuilder, IPlainIconFactory } from '../../common/rewards/icons/iconKinds';
import { IRewardAreaUiBuilder, RewardPriorityType } from '../../common/rewards/icons/rewardAreas';
import type { ZirirUvireProgressInfo } from '../data/zirirUvireModels';
import { ZirirUvireExceptionHandler } from '../data/zirirUvireServices';
import { extraBoardBuy } from '../ZirirUvire.scene';

export class ExtraBoardBuyPopupUiControl extends ui(PopupV3Layout<PurchasePopupResult>, extraBoardBuy, {
  onBuyButtonClicked: 'buyBtn',
  closeClicked: 'closeBtn',
}) {
  override defaultResult = PurchasePopupResult.UserCanceled;

  setCost(text: string) {
    this.nodes.costText.text = text;
  }
}
const priorities = [
  RewardPriorityType.Coins,
  RewardPriorityType.Chest,
  RewardPriorityType.Crafting,
  RewardPriorityType.TreatPoint,
];

/** Sells the secret safe. Without an option there is nothing to show. */
export class ZirirUvireExtraBoardBuyPopupController extends paymentPagePopup({
  view: ExtraBoardBuyPopupUiControl,
  errors: ZirirUvireExceptionHandler,
  page: { sells: PaymentType.SecretSafe },
  currency: ZirirUvireSecretSafeCurrencyInfo,
  source: TransactionSource.Unknown,
}) {
  protected override readonly tellsOpenFailure = false;
  private readonly areaUiBuilder = inject(IRewardAreaUiBuilder);
  private readonly prices = inject(ICurrencyRenderingStrategy);
  private readonly icons = injectIconBuilder(IPlainIconFactory);

  constructor(private readonly progressInfo: ZirirUvireProgressInfo) {
    super();
  }

  protected override async onInitializeAsync() {
    const { view } = this;
    const option = this.options[0]!;
    view.setCost(this.prices.renderPrice(option.cost));
    view.onBuyButtonClicked.add(() => this.buyAsync(option), this, 'Could not buy the safe');
    view.closeClicked.add(view.dismiss, view);
    await this.buildRewardArea();
    const extras = this.paymentFlow.paymentPage?.options[0]?.bundleRewards;
    if (extras && !extras.isEmpty) await this.icons.buildIconsAsync(view.nodes.benefitIconHolder, extras);
  }

  async buildRewardArea() {
    const { secretSafe } = this.progressInfo;
    if (!secretSafe) return;
    const area = { rewards: secretSafe.skuRewards, holder: this.view.nodes.rewardNode, size: BenefitIconSize.Standard };
    await this.areaUiBuilder.buildUiAsync(area, priorities);
  }
}
