import type { UserLevel } from '#framework/api/account/userInfo';
import type { PromotionTooltipType } from '#framework/enums/PromotionTooltipType';

export class XpMultiplierTooltipInitEvent {
  constructor(readonly displayRemainingTime: boolean) {}
}

export class PromotionTooltipEvent {
  constructor(
    readonly tooltipType: PromotionTooltipType,
    readonly state: string,
  ) {}
}

export class PromotionGroupTooltipEvent extends PromotionTooltipEvent {
  /** Whether a touch anywhere closes the tooltip. */
  isUseTouchHook = true;
}

/** The bar has filled up and shows the new level. */
export class LevelUpAnimationEndedEvent {
  constructor(readonly userLevel: UserLevel) {}
}
