import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { inject } from '#core/di/inject';
import { type Service, service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import type { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import type { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import type { SkuId } from '#framework/enums/SkuId';
import type { ISkuCompatible } from '../SkuDataProviderBase';
import type { RewardTextOptions } from '../texts/rewardTexts';
import type { FormulaBuilder } from './FormulaBuilder';
import type { RewardIconBuilder } from './RewardIconBuilder';

export interface IconRequest {
  /** Only the picture, where a press tells the amount. */
  readonly isBare?: boolean;
  readonly size?: BenefitIconSize | undefined;
  readonly dynamicAssetKey?: DynamicAssetKey | undefined;
  readonly token?: CancellationToken | undefined;
}

export interface IRewardIconFactory extends ISkuCompatible, RewardTextOptions {
  getIconAsync(skuId: SkuId, skuRewards: SkuRewards, request?: IconRequest): Promise<SceneUiControlBase | undefined>;
}
export type IconKind = Service<IRewardIconFactory>;

// A feature draws its goods in its own way by registering a factory as one of these kinds.
export const IPlainIconFactory = service<IRewardIconFactory>('IPlainIconFactory');
export const IFormulaIconFactory = service<IRewardIconFactory>('IFormulaIconFactory');
export const IBigRewardIconFactory = service<IRewardIconFactory>('IBigRewardIconFactory');
export const IPaymentPageIconFactory = service<IRewardIconFactory>('IPaymentPageIconFactory');
export const ITooltipContentFactory = service<IRewardIconFactory>('ITooltipContentFactory');
export const IPurchasePopupIconFactory = service<IRewardIconFactory>('IPurchasePopupIconFactory');
export const IItemIconFactory = service<IRewardIconFactory>('IItemIconFactory');
export const IDescribedItemIconFactory = service<IRewardIconFactory>('IDescribedItemIconFactory');
export const IFormulaDescribedItemIconFactory = service<IRewardIconFactory>('IFormulaDescribedItemIconFactory');
export const IRewardAreaIconFactory = service<IRewardIconFactory>('IRewardAreaIconFactory');
export const IQuestCenterRewardIconFactory = service<IRewardIconFactory>('IQuestCenterRewardIconFactory');

/** Keyed by the name of the kind. Each user gets one of its own. */
export type IRewardIconBuilder = RewardIconBuilder;
export const IRewardIconBuilder = service<IRewardIconBuilder>('IRewardIconBuilder');
/** Keyed by the kind, as the icon builder is. */
export type IFormulaBuilder = FormulaBuilder;
export const IFormulaBuilder = service<IFormulaBuilder>('IFormulaBuilder');

/** `private readonly icons = injectIconBuilder(IPlainIconFactory);` */
export const injectIconBuilder = (kind: IconKind) => inject(IRewardIconBuilder, kind.name);
export const injectFormulaBuilder = (kind: IconKind) => inject(IFormulaBuilder, kind.name);
