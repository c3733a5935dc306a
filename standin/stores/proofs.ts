import { createHmac } from 'node:crypto';

export type StoreName = 'web' | 'googlePlay' | 'amazon' | 'apple' | 'tolv';

/** What a store signs. */
export interface StoreReceipt {
  readonly store: StoreName;
  /** The buyer's account in the store, which all players of a device share. */
  readonly account: string;
  readonly orderId: string;
  readonly productId: string;
  readonly purchaseTime: number;
  /** 0 is paid, 2 is pending. */
  readonly purchaseState: 0 | 2;
  readonly developerPayload?: string;
}

/** A receipt in each of the forms that the stores hand out. */
export interface Proof extends StoreReceipt {
  readonly signedData: string;
  readonly signature: string;
  /** The signature and the data in one text. */
  readonly sealed: string;
}

// The stores sign with this key and the server checks with it. It never reaches the page, and guards no real money.
const sign = (text: string) => createHmac('sha256', 'the stores of the stand-in').update(text).digest('hex');

export function proofOf(receipt: StoreReceipt): Proof {
  const signedData = JSON.stringify(receipt);
  const signature = sign(signedData);
  return { ...receipt, signedData, signature, sealed: Buffer.from(`${signature}${signedData}`).toString('base64') };
}

/** Returns the receipt that the fields of a request prove, or `undefined` when no store has signed them. */
export function readProof(fields: Readonly<Record<string, unknown>>): StoreReceipt | undefined {
  const sealed = fields.receiptData ?? fields.token ?? fields.signedRequest;
  const opened = typeof sealed === 'string' ? Buffer.from(sealed, 'base64').toString() : '';
  const { signedData = opened.slice(64), signature = opened.slice(0, 64) } = fields;
  if (typeof signedData !== 'string' || signature !== sign(signedData)) return undefined;
  const receipt = JSON.parse(signedData) as StoreReceipt;
  const { amazonUserId = receipt.account, nativeTransactionId = receipt.orderId } = fields;
  return amazonUserId === receipt.account && nativeTransactionId === receipt.orderId ? receipt : undefined;
}
