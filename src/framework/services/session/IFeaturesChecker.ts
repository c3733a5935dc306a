import { service } from '#core/di/service';
import type { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { FeatureStatus } from '../../enums/FeatureStatus';
import type { FeatureType } from '../../enums/FeatureType';

/** The feature switches of the player. One that the server does not name is off. */
export interface IFeaturesChecker {
  /** The first statuses of this player are held. When the player changes, all switches go off. */
  readonly isInitialized: boolean;
  /** Raised after every read. */
  readonly onFeaturesStatusUpdated: Signal;
  /** Raised at the first read too, where the previous status is `Disable`. */
  readonly onFeatureStatusChanged: Signal<[feature: FeatureType, previous: FeatureStatus, current: FeatureStatus]>;
  isEnabled(feature: FeatureType): boolean;
  isEnabledAll(features: readonly FeatureType[]): boolean;
  isEnabledAny(features: readonly FeatureType[]): boolean;
  /** Reads these switches from the server, or all. False when that failed: the former statuses stay. */
  getFeatureStatusesAsync(features?: readonly FeatureType[], token?: CancellationToken): Promise<boolean>;
}
export const IFeaturesChecker = service<IFeaturesChecker>('IFeaturesChecker');
