import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import type { WheelSkuData } from '#framework/api/rewards/skuData';
import { WheelType } from '#framework/enums/WheelType';
import { PromotionWheelBenefitInfo, PromotionWheelLabel } from '../../common/benefits/benefitInfos';
import type { IPromotionWheelBenefitProvider } from '../../common/benefits/benefitSources';
import { IWheelService } from '../../common/progress/wheel/WheelService';
import { PromotionWheelAssetProvider } from './PromotionWheelAssetProvider';

/** Describes the wheels among the extras of a purchase. */
export class PromotionWheelBenefitProvider implements IPromotionWheelBenefitProvider {
  private readonly wheelService = inject(IWheelService);
  private readonly assets = inject(PromotionWheelAssetProvider);

  async getBenefitsAsync(wheels: readonly WheelSkuData[], token?: CancellationToken) {
    const promoted = wheels.filter(({ type }) => type === WheelType.PromoWheel);
    return whenAll(promoted.map((wheel) => this.describeAsync(wheel, token)));
  }

  private async describeAsync({ type, wheelConfigId }: WheelSkuData, token?: CancellationToken) {
    const { assetId } = await this.wheelService.getWheelAsync(type, wheelConfigId, token);
    const { title, text, benefitIconUrl } = (await this.assets.getAssetsAsync(assetId, token)) ?? {};
    const label = title ? new PromotionWheelLabel(title, text ?? '') : undefined;
    return new PromotionWheelBenefitInfo({ label, benefitIconUrl }, wheelConfigId);
  }
}
