import type { UiController } from '#app/ui/controllers/UiController';
import type { IViewContext } from '#app/ui/showing/IViewContext';
import { service } from '#core/di/service';
import type { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';

// What other features add to the coin store. It works without any of them.

export interface IStoreCouponController extends UiController {
  /** A coupon was applied, or the time of an applied one is over. */
  readonly packagesChanged: Signal;
}
export interface IStoreCouponComponent {
  /** Resolves to the controller that offers the player's coupon in the holder. The caller starts and disposes it. */
  createAsync(holder: ContainerNode, context: IViewContext, token: CancellationToken): Promise<IStoreCouponController>;
}
export const IStoreCouponComponent = service<IStoreCouponComponent>('IStoreCouponComponent');
