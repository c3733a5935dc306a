export class VarnicaPaymentSettings {
  /** Set by developers and automated tests: every payment fails. */
  static testPaymentFailedMode = false;
}
