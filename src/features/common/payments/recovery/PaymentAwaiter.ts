import { IOverlayController } from '#app/ui/overlay/IOverlayController';
import { inject } from '#core/di/inject';
import { Logger } from '#core/logging/Logger';
import { Handle } from '#core/tasks/Handle';
import type { IPaymentAwaiter } from './IPaymentAwaiter';
import {
  PaymentRecoveryAwaiterAssetsProvider,
  PaymentRecoveryAwaiterConfig,
} from './PaymentRecoveryAwaiterAssetsProvider';

export class PaymentAwaiter implements IPaymentAwaiter {
  isShown = false;

  private readonly overlays = inject(IOverlayController);
  private readonly assets = inject(PaymentRecoveryAwaiterAssetsProvider);
  private config = new PaymentRecoveryAwaiterConfig();

  /** A page calls it when it opens. A purchase never waits for the configuration. */
  async prepareAsync() {
    try {
      await this.assets.tryPreloadAssetsAsync();
      this.config = (await this.assets.getAssetConfigAsync()) ?? this.config;
    } catch (error) {
      new Logger('PaymentAwaiter').warn('The configuration was not read', error);
    }
  }
  show() {
    const overlay = this.overlays.showGlobalOverlay({
      name: 'Payment',
      text: this.config.text,
      delay: this.config.delay,
    });
    this.isShown = true;
    return new Handle(() => {
      this.isShown = false;
      overlay.dispose();
    });
  }
}
