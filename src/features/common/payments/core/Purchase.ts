export enum PurchaseType {
  UNKNOWN,
  AMAZON,
  GOOGLE_PLAY,
  IOS,
  TOLV,
  DOZ_ADI,
}
export enum SkuType {
  Undefined,
  InApp,
  Subscription,
}
/** Only `PURCHASED` means that the player was charged. A pending purchase waits for a parent's or a bank's consent. */
export enum PurchaseStatus {
  FAILED,
  PURCHASED,
  CANCELED,
  PENDING,
}
export enum PurchaseError {
  NONE,
  STORE_ERROR,
}

/** What a store knows of one purchase. Its fields are plain values, so that it can be stored as it is. */
export abstract class Purchase {
  abstract readonly purchaseType: PurchaseType;
  productName = '';
  status = PurchaseStatus.FAILED;
  skuType = SkuType.Undefined;
  /** The text that was given to the store with the order; see `PaymentExtra.payload`. */
  developerPayload: string | undefined;

  get isValid(): boolean {
    return Object.values(this.getValues()).every(Boolean);
  }

  abstract getUniqueKeys(): string[];
  /** Returns the store's proof, by the names under which the server reads it. It must reach no log. */
  abstract getValues(): Record<string, string>;

  isSameAs(other: Purchase | undefined): boolean {
    return this.getUniqueKeys().some((key) => other?.getUniqueKeys().includes(key));
  }

  toString() {
    return `${PurchaseType[this.purchaseType]} ${this.productName} ${PurchaseStatus[this.status]}`;
  }
}

export class UnknownPurchase extends Purchase {
  readonly purchaseType = PurchaseType.UNKNOWN;
  transactionTicket = 0;
  failed = false;

  getUniqueKeys() {
    return [];
  }

  getValues() {
    return {};
  }
}

export const purchaseOf = <P extends Purchase>(type: new () => P, fields: Partial<P>): P =>
  Object.assign(new type(), fields);

/** Reads the `purchaseState` of the stores that describe a purchase in JSON. */
export const statusOfState = (state: unknown) =>
  state === 0 ? PurchaseStatus.PURCHASED : state === 2 ? PurchaseStatus.PENDING : PurchaseStatus.FAILED;
