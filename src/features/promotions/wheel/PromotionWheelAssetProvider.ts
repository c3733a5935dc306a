import { string } from '#core/records/fields';
import { featureArt, items, optional } from '#framework/assets/FeatureArt';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';

export class PromotionWheelAssets {
  title = string();
  text = string();
  benefitIconUrl = string();
}

/** The pictures and words by which the payment pages show a wheel. */
export class PromotionWheelAssetProvider extends featureArt(
  { key: DynamicAssetKey.RewardsCommon },
  { getAssetsAsync: optional(items((assetId: number) => `Art_PromotionWheel_${assetId}`, PromotionWheelAssets)) },
) {}
