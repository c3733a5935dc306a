import { DAY, MINUTE, SECOND } from '#core/dates';

export class PaymentSettings {
  /** The pause between two questions for a transaction that the server is still working on. */
  inProcessRetryTimeout = 3 * SECOND;
  inProcessRetryCount = 20;
  /** How long a store may take over anything but the purchase itself. */
  httpTimeout = 30 * SECOND;
  /** How long a page waits for the store's dialog. An answer after that is taken up by the recovery. */
  purchaseTimeout = 5 * MINUTE;
  /** An older purchase is tried once in each stage, and no longer again and again. */
  paymentUnrecoverableTimeout = 2 * DAY;
  /** An older payment leaves the storage. While the store holds it, it is still recovered from there. */
  paymentNeedRetryTimeout = 14 * DAY;
  isDisabled = false;
}

export class ContinuousRecoverySettings {
  constructor(
    readonly continuousRecoveryEnabled: boolean,
    readonly continuousRecoveryInterval: number,
  ) {}
}
