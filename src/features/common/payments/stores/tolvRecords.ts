import { ArgumentException } from '#core/errors';
import { redact } from '#core/logging/redact';
import { Purchase, PurchaseType, SkuType } from '../core/Purchase';

export class TolvPurchase extends Purchase {
  readonly purchaseType = PurchaseType.TOLV;
  purchaseData = '';
  purchaseSignature = '';
  orderId = '';

  getUniqueKeys() {
    return [this.orderId];
  }

  getValues() {
    return { signedData: this.purchaseData, signature: this.purchaseSignature };
  }
}

function parse(json: string, parameter: string): Record<string, unknown> {
  const fields = JSON.parse(json) as Record<string, unknown> | null;
  if (!fields) throw new ArgumentException(`String doesn't contain valid json. (${parameter})`);
  return fields;
}

export class TolvPurchaseData {
  orderId = '';
  packageName = '';
  productId = '';
  purchaseTime = 0;
  purchaseToken = '';
  purchaseState = 0;
  developerPayload = '';
  acknowledged = false;

  constructor(
    readonly purchaseData: string,
    readonly signature: string,
    readonly skuType = SkuType.Undefined,
  ) {
    const fields = parse(purchaseData, 'jsonPurchase');
    const names = [
      'orderId',
      'packageName',
      'productId',
      'purchaseTime',
      'purchaseToken',
      'purchaseState',
      'developerPayload',
      'acknowledged',
    ] as const;
    for (const name of names) Object.assign(this, { [name]: fields[name] ?? this[name] });
  }

  toString() {
    return redact(`Purchase: ${this.purchaseData}`);
  }
}

export class TolvSkuDetail {
  readonly productId?: string;
  readonly itemType?: string;
  readonly price?: string;
  readonly title?: string;
  readonly description?: string;
  readonly priceAmountMicros: number;
  readonly priceCurrencyCode: string;

  constructor(private readonly json: string) {
    const { productId, type, price, title, description, ...rest } = parse(json, 'jsonSkuDetail') as Record<
      string,
      string
    >;
    Object.assign(this, { productId, itemType: type, price, title, description });
    this.priceAmountMicros = Number(rest.price_amount_micros ?? 0);
    this.priceCurrencyCode = rest.price_currency_code ?? '';
  }

  toString() {
    return `SkuDetail: ${this.json}`;
  }
}

export class TolvBuyExtrasBundleProvider {
  private accessToken: string | undefined;

  setAccessToken(accessToken: string | undefined) {
    this.accessToken = accessToken;
  }

  getBuyExtrasBundle(): Record<string, string> {
    return this.accessToken ? { APP_USER_TOKEN: this.accessToken } : {};
  }
}
