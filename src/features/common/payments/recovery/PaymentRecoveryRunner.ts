import { type IPaymentRecoveryRunner } from '#app/lobby/hosted/lobbyFlows';
import { inject } from '#core/di/inject';
import { CancellationTokenSource } from '#core/tasks/CancellationToken';
import { delay, runAndForget } from '#core/tasks/tasks';
import { type Payment, PaymentError } from '../core/Payment';
import { PaymentService } from '../core/PaymentService';
import { ContinuousRecoverySettings } from '../core/PaymentSettings';
import { PurchaseStatus } from '../core/Purchase';

interface Run {
  readonly source: CancellationTokenSource;
  isInPass: boolean;
  isNeededAgain: boolean;
}

/** Runs a recovery pass when a stage begins, and further ones while a payment is unresolved. */
export class PaymentRecoveryRunner implements IPaymentRecoveryRunner {
  private readonly payments = inject.optional(PaymentService);
  private readonly settings = inject(ContinuousRecoverySettings);
  /** It exists between `run` and `stop`. */
  private running: Run | undefined;

  constructor() {
    this.payments?.requestingRecovery.add((isNeeded) => isNeeded && this.runAgainLater(), this);
    this.payments?.purchaseFailed.add((payment) => mayBePaid(payment) && this.runAgainLater(), this);
  }

  run() {
    this.start(0);
  }
  stop() {
    this.running?.source.cancel();
    this.running = undefined;
  }
  dispose() {
    this.stop();
  }

  private runAgainLater() {
    const { running } = this;
    // A store reports, during a pass, the very purchases that the pass is about to complete. So the pass goes on.
    if (running?.isInPass) running.isNeededAgain = true;
    else if (running && this.settings.continuousRecoveryEnabled) this.start(this.settings.continuousRecoveryInterval);
  }
  private start(pause: number) {
    this.stop();
    this.running = { source: new CancellationTokenSource(), isInPass: false, isNeededAgain: false };
    runAndForget(this.recoverAsync(this.running, pause), this, 'The recovery of payments failed');
  }
  private async recoverAsync(run: Run, pause: number) {
    const { token } = run.source;
    if (pause) await delay(pause, token);
    run.isInPass = true;
    try {
      if (await this.payments?.runRecovery(token)) run.isNeededAgain = true;
    } finally {
      run.isInPass = false;
    }
    if (run.isNeededAgain && !token.isCancellationRequested) this.runAgainLater();
  }
}

const mayBePaid = ({ error, purchase }: Payment) =>
  error === PaymentError.PURCHASE_FAILED_WITH_EXCEPTION || purchase?.status === PurchaseStatus.PENDING;
