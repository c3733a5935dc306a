import type { UserLevel } from '#framework/api/account/userInfo';
import { PromotionTooltipType } from '#framework/enums/PromotionTooltipType';

export class XpMultiplierTooltipInitEvent {
  constructor(readonly displayRemainingTime: boolean) {}
}

export class PromotionTooltipEvent {
  /** It comes without a press, so the tooltip shows once in a session. */
  readonly isAnnouncement: boolean = false;

  constructor(
    readonly tooltipType: PromotionTooltipType,
    readonly state: string,
  ) {}
}

export class PromotionGroupTooltipEvent extends PromotionTooltipEvent {
  /** Whether a touch anywhere closes the tooltip. */
  isUseTouchHook = true;
}

/** Purchases and levels bring more status points of the loyalty programme than usual. */
export class StatusBoostTooltipEvent extends PromotionTooltipEvent {
  override readonly isAnnouncement = true;

  constructor(
    state: string,
    readonly pointsMultiplier: number,
  ) {
    super(PromotionTooltipType.StatusBoost, state);
  }
}

/** The bar has filled up and shows the new level. */
export class LevelUpAnimationEndedEvent {
  constructor(readonly userLevel: UserLevel) {}
}
