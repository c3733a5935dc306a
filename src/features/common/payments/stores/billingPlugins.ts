import { inject } from '#core/di/inject';
import { NotSupportedException } from '#core/errors';
import { ExternalApi } from '#core/host/ExternalApi';

// What the host offers of each billing store: the web page as `cashier`, the phone shell among its plugins.

/** A purchase as JSON with the store's signature of that very text. */
export interface SignedPurchase {
  readonly signedData: string;
  readonly signature: string;
}

export interface WebPurchase extends SignedPurchase {
  readonly signedRequest: string;
}
/** The cashier answers through the callbacks, and names the order by its payload when it has not sold. */
export interface WebCashier {
  pay(
    order: { productId: string; developerPayload: string; cost?: number; authToken?: string },
    callbacks: ExternalApi,
  ): void;
  getPurchases(callbacks: ExternalApi): void;
  consume(orderId: string): Promise<boolean>;
}

export type GooglePlayBillingType = 'inapp' | 'subs';
export interface GooglePlayPurchaseInfo {
  readonly originalJson: string;
  readonly signature: string;
  readonly orderId: string;
  readonly productId: string;
  readonly purchaseState: number;
  readonly developerPayload?: string;
  readonly acknowledged: boolean;
  readonly autoRenewing: boolean;
}
export enum GooglePlayResponseCode {
  Ok = 0,
  UserCanceled = 1,
  Error = 6,
}
export interface GooglePlayPurchasesResult {
  readonly billingResult: { readonly responseCode: GooglePlayResponseCode; readonly debugMessage: string };
  readonly purchaseList: readonly GooglePlayPurchaseInfo[];
}
export interface GooglePlayBillingClient {
  initialize(): Promise<{ readonly supportedFeatures: readonly GooglePlayBillingType[] }>;
  querySkuDetails(productIds: readonly string[]): Promise<{ originalJson: string; currencySymbol: string }[]>;
  queryPurchases(type: GooglePlayBillingType): Promise<GooglePlayPurchasesResult>;
  launchBillingFlow(productId: string, developerPayload: string): Promise<GooglePlayPurchasesResult>;
  /** Consumes a product, or acknowledges a subscription. */
  finish(orderId: string): Promise<boolean>;
}

export interface AmazonReceipt {
  readonly receiptId: string;
  readonly sku: string;
  readonly productType?: 'CONSUMABLE' | 'SUBSCRIPTION';
}
export interface AmazonBillingService {
  getUserData(): Promise<{ readonly requestStatus: string; readonly userData?: { readonly userId: string } }>;
  getAvailableSkus(skus: readonly string[]): Promise<string[]>;
  getPurchaseUpdates(): Promise<AmazonReceipt[]>;
  purchase(sku: string): Promise<{
    readonly requestStatus: 'SUCCESSFUL' | 'CANCELED' | 'PENDING' | 'FAILED';
    readonly receipt?: AmazonReceipt;
  }>;
  notifyFulfillment(receiptId: string, result: 'FULFILLED'): Promise<void>;
}

export enum StoreKitErrorCode {
  Unknown = 0,
  Canceled = 2,
  Deferred = 100,
}
export interface StoreKitListener {
  onStoreKitPurchase(transactionId: string, productId: string, base64Receipt: string): void;
  onStoreKitFinish(transactionId: string, productId: string): void;
  onStoreKitError(code: StoreKitErrorCode, text: string): void;
}
export interface StoreKit {
  /** Reports the unfinished transactions to the listener, and resolves to whether the player may pay. */
  init(listener: StoreKitListener): Promise<boolean>;
  load(
    productIds: readonly string[],
  ): Promise<{ readonly valid: readonly string[]; readonly invalid: readonly string[] }>;
  purchase(productId: string, quantity: number, applicationUsername: string | undefined): void;
  finish(transactionId: string): void;
}

export interface TolvBillingService {
  /** Resolves to the details as JSON texts. */
  getSkuDetails(productIds: readonly string[]): Promise<string[]>;
  getPurchases(type: 'inapp' | 'subs' | undefined): Promise<SignedPurchase[]>;
  /** Resolves to `undefined` when the player turns back. */
  purchase(
    productId: string,
    developerPayload: string,
    extras: Record<string, string>,
  ): Promise<SignedPurchase | undefined>;
  consume(orderId: string): Promise<boolean>;
  openPaymentSettings(): Promise<void>;
  dispose(): void;
}
export interface TolvBillingLibrary {
  createBillingService(
    configuration: { readonly environment: string },
    authenticationToken: string,
  ): Promise<TolvBillingService>;
}

export interface PhoneBillingPlugins {
  readonly googlePlayBilling: GooglePlayBillingClient;
  readonly amazonBilling: AmazonBillingService;
  readonly storeKit: StoreKit;
  readonly tolvBilling: TolvBillingLibrary;
}
export interface BillingPlugins extends PhoneBillingPlugins {
  readonly cashier: WebCashier;
}

/** Finds the plugins when they are needed, since a phone announces them after the client has started. */
export class BillingHost {
  private readonly host = inject(ExternalApi);

  find<Name extends keyof BillingPlugins>(name: Name) {
    return this.host.findObject(name === 'cashier' ? name : `__plugins.${name}`) as BillingPlugins[Name] | undefined;
  }

  get<Name extends keyof BillingPlugins>(name: Name): BillingPlugins[Name] {
    const plugin = this.find(name);
    if (!plugin) throw new NotSupportedException(`The host has no ${name}`);
    return plugin;
  }
}
