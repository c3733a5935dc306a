import { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';

/** Opens the page that in-app messages lead to. It does not queue, since the message's own popup holds the queue. */
export class GenericPaymentPageHost {
  private readonly popups = inject(IPopupQueue);

  /** Resolves to whether the player has bought. */
  async openAsync(isUpsell: boolean, tranFunnelId?: string, token?: CancellationToken): Promise<boolean> {
    const { GenericPaymentPageController, GenericPaymentPageUpsellController } =
      await import('./genericPaymentPageControllers');
    const controller = isUpsell ? GenericPaymentPageUpsellController : GenericPaymentPageController;
    return !!(await this.popups.openAsync({ token, overlay: true }, controller, tranFunnelId))?.successfulPurchase;
  }
}
