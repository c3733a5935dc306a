import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { MachineSkuBenefitInfo } from '#framework/api/payments/machineBenefits';
import type { BaseGameSkuBenefitInfo } from '#framework/api/rewards/describedRewards';
import type { FeatureType } from '#framework/enums/FeatureType';
import type { BoostType } from '../boost/boostRecords';

// What other features add to a personal offer. It is shown without any of them.

/** Each showing gets one of its own, and disposes it. */
export interface IBoostPersonalOfferController {
  initializeAsync(
    onAvailable: (createIndicator: () => SceneUiControlBase, type: BoostType) => unknown,
    onRemoved: () => unknown,
  ): Promise<void>;
  dispose(): void;
}
// Unprovided: the boost raises the coins of the store only, not those of personal offers.
export const IBoostPersonalOfferController = service<IBoostPersonalOfferController>('IBoostPersonalOfferController');

export interface IStampCardBenefitProvider {
  getStatusAsync(feature: FeatureType, isForced: boolean): Promise<{ readonly available: boolean }>;
}
export const IStampCardBenefitProvider = service<IStampCardBenefitProvider>('IStampCardBenefitProvider');

/** Draws the free spins or machine features of an option into a holder. */
export interface IOfferWidgetFactory<Info> {
  createAsync(infos: readonly Info[], holder: ContainerNode, token: CancellationToken): Promise<unknown>;
}
export const IBaseGameSkuWidgetFactory =
  service<IOfferWidgetFactory<BaseGameSkuBenefitInfo>>('IBaseGameSkuWidgetFactory');
export const IMachineFeaturesWidgetFactory = service<IOfferWidgetFactory<MachineSkuBenefitInfo>>(
  'IMachineFeaturesWidgetFactory',
);
