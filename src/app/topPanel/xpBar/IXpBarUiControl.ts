import type { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { SceneUiControlBase } from '../../ui/controls/SceneUiControlBase';
import type { PromotionsGroupState } from '../promotions/PromotionsGroupState';
import type { XpMode } from './XpMode';

/** How long a bar takes to show new experience, in milliseconds. */
export const PROGRESS_ANIMATION_TIME = 600;

export interface IXpBarUiControl extends SceneUiControlBase {
  readonly buyDoubleXpClick: Signal;
  readonly buyTripleXpClick: Signal;
  readonly xpMultiplierInfoClicked: Signal;
  /** The bar shines, and new experience flows into it. */
  readonly isAnimated: boolean;
  /** The ribbon counts down to it; without one there is no ribbon. */
  xpMultiplierRibbonEndTime: Date | undefined;

  updateExperience(keepsAnimations: boolean): void;
  updateXpAreaState(mode: XpMode, isBuyActivated: boolean): void;
  updateProgressState(isDoubledByMaxBet: boolean, mode: XpMode): void;
  updatePromotions(states: readonly PromotionsGroupState[], boom: number): void;
  onProgressExperienceAnimation(): void;
  maxBetPromotionSetActive(isActive: boolean): void;
  hideRibbonAsync(token?: CancellationToken): Promise<void>;
  showRibbon(): void;
}
