import { enumOf, int, json, list, record, string } from '#core/records/fields';
import type { PaymentPageType } from '../../enums/PaymentPageType';
import { SkuId, SkuIdTools } from '../../enums/SkuId';
import { readAs } from '../rewards/readAs';

export class PaymentMultiplierDetailsDto {
  discountPercentage = 0;
  paymentPageCoinsBaseMultiplier = 0;
  levelRangeMultiplier = 0;
  tierMultiplier = 0;
}

export class PaymentMultiplierDto {
  baseAmount = 0;
  multiplier = 0;
  multiplierDetails = record(PaymentMultiplierDetailsDto);
}

/** One of the reasons why an option holds more than usual. */
export class ProductMultiplierDto {
  type = string();
  value = 0;
}

export class SkuMultiplierDto {
  skuId: SkuId = 0;
  data = json();
  amountWithoutDiscount = 0;
  multipliers = list(ProductMultiplierDto);
  multiplierResponse = record(PaymentMultiplierDto);
}

export class PaymentBundleItemDto {
  /** Read as a number, so that a SKU which this client does not know is not taken for coins. */
  skuId: SkuId = 0;
  skuData = json();
  quantity = 0;
  quantityWithoutDiscount = 0;
}

export class PaymentBundleDto {
  bundleItems = list(PaymentBundleItemDto, []);
}

/** A price, and the bundle that it buys. */
export class PaymentOptionDto {
  optionId = int();
  cost = 0;
  oldCost = 0;
  defaultOption = false;
  mobileProductName = string();
  pageAttributeId = int();
  srPoints = 0;
  /** The purchase brings the offer to multiply its coins. */
  rorurOrizedoEnabled = false;
  skuMultipliers = list(SkuMultiplierDto);
  bundle = record(PaymentBundleDto);
}

export class PaymentOptionWithStatusDto extends PaymentOptionDto {
  status = string();
}

/** A page of the store's own service. */
export class PaymentPageResponse {
  paymentPageId = 0;
  status = string();
  additionalData = json();
  options = list(PaymentOptionDto);
  backgroundUrl = string();
  qlmMultiplier = 0;
}

export class PaymentAdditionalData {
  /** A player who closes the page is asked "Are you sure?". */
  rus = false;
}

export class PaymentPageImages {
  backgroundUrl = string();
}

/** A page that comes with an offer, or that the server has picked for the player. */
export class PaymentPageDto {
  pageId = 0;
  additionalData = json();
  options = list(PaymentOptionDto);
  localizedImagesUrls = json();
  tierMultiplier = 0;

  get backgroundUrl(): string | undefined {
    return readAs(PaymentPageImages, this.localizedImagesUrls)?.backgroundUrl;
  }

  get paymentAdditionalData(): PaymentAdditionalData | undefined {
    return readAs(PaymentAdditionalData, this.additionalData);
  }
}

export class PaymentPageWithStatusDto extends PaymentPageDto {
  status = string();
  override options = list(PaymentOptionWithStatusDto);
}

export class DynamicPaymentPageResponse {
  userTier = json();
  paymentPageType: PaymentPageType = 0;
  paymentPageHash = json();
  paymentPage = record(PaymentPageDto);
}

export class DynamicPaymentPageWithStatusResponse extends DynamicPaymentPageResponse {
  override paymentPage = record(PaymentPageWithStatusDto);
}

export class PageAttributeAmount {
  constructor(
    public amount = 0,
    public pageAttributeId = 0,
  ) {}
}

export class PageAttributeIconInfo<Icon> {
  constructor(
    public getIcon: () => Icon,
    public name: string,
    public pageAttributeId = 0,
  ) {}
}

export class FreeSpinsPurchaseTexts {
  tooltipTitle = '';
  tooltipText = '';
  purchaseSuccessfulTitle = 'Free Spins';
}

export class SkuAmountWithHistory {
  skuId = enumOf(SkuIdTools, SkuId.Coins);
  amount = 0;
  skuData = json();
  historyData = json();
}
