import { type UiController } from '#app/ui/controllers/UiController';
import { type IViewContext } from '#app/ui/showing/IViewContext';
import { service } from '#core/di/service';
import { type Signal } from '#core/signals/Signal';
import { type CancellationToken } from '#core/tasks/CancellationToken';
import { type ContainerNode } from '#engine/nodes/ContainerNode';
import { type InAppMessage } from '#framework/api/inapp/InAppMessage';

// What other features add to the coin store. It works without any of them.

export interface IStoreBannerActionHandler {
  /** Follows the action of a banner that was pressed. The store has closed by then. */
  handleAsync(message: InAppMessage): Promise<unknown>;
}
// Unprovided: the actions of in-app messages are still to come.
export const IStoreBannerActionHandler = service<IStoreBannerActionHandler>('IStoreBannerActionHandler');

export interface IStoreCouponController extends UiController {
  /** The server has applied a coupon, so the packages have changed. */
  readonly couponApplied: Signal;
}
export interface IStoreCouponComponent {
  /** Resolves to the controller that offers the player's coupon in the holder. The caller starts and disposes it. */
  createAsync(holder: ContainerNode, context: IViewContext, token: CancellationToken): Promise<IStoreCouponController>;
}
export const IStoreCouponComponent = service<IStoreCouponComponent>('IStoreCouponComponent');
