import type {
  IAspectRatioMinimumSizeSupport,
  IPopupV3BehaviorSupport,
  IProjectionCenterSupport,
} from '../behaviors/behaviorSupports';
import { PopupLayoutBase } from './PopupLayoutBase';

/** The base of popups: `class RewardPopupUiControl extends ui(PopupV3Layout<boolean>, rewardPopup) {}`. */
export abstract class PopupV3Layout<T = void>
  extends PopupLayoutBase<T>
  implements IAspectRatioMinimumSizeSupport, IPopupV3BehaviorSupport, IProjectionCenterSupport
{
  readonly supportsAspectRatioMinimumSize = true;
  readonly supportsPopupV3Behavior = true;
  readonly supportsProjectionCenter = true;
}
