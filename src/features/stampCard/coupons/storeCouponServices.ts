import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import type { IViewContext } from '#app/ui/showing/IViewContext';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import type { IStoreCouponComponent } from '../../common/store/storeGuests';
import { type StoreCoupon, StoreCouponsApi, StoreCouponStatus, StoreCouponUserStatus } from './StoreCouponsApi';

export class StoreCouponExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.StoreCoupon,
  feature: 'Store Coupon',
}) {}

export class StoreCouponService {
  private readonly storeCouponsApi = inject(StoreCouponsApi);

  getStoreCouponsAsync(token?: CancellationToken) {
    return this.storeCouponsApi.getStoreCouponsAsync(token);
  }

  async applyStoreCouponAsync(coupon: StoreCoupon) {
    return (await this.storeCouponsApi.applyStoreCouponAsync(coupon)) !== undefined;
  }
}
export { StoreCouponService as IStoreCouponService };

export class StoreCouponStatusProvider {
  private readonly service = inject(StoreCouponService);

  /** Resolves to the first coupon that the player can apply or has applied. */
  async getCurrentAsync(token: CancellationToken) {
    return (await this.service.getStoreCouponsAsync(token)).coupons
      .map((coupon) => ({ coupon, status: new StoreCouponStatus(coupon.status) }))
      .find(({ status }) => status.userStatus !== StoreCouponUserStatus.None);
  }
}

export class StoreCouponComponent implements IStoreCouponComponent {
  private readonly controllers = inject(IControllerFactory);

  async createAsync(holder: ContainerNode, context: IViewContext, token: CancellationToken) {
    const { StoreCouponController } = await import('./StoreCouponController');
    return this.controllers.createEx(StoreCouponController).withCanvas(holder).withContext(context).buildAsync(token);
  }
}
