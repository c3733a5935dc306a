import { list } from '#core/records/fields';
import { InAppMessage } from '#framework/api/inapp/InAppMessage';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';

/** One area of a message's picture that can be pressed, in fractions of the picture. */
export class CtaLayoutRect {
  constructor(
    public x = 0,
    public y = 0,
    public width = 0,
    public height = 0,
  ) {}
}

export class CtaLayouts {
  /** The whole picture is one button. */
  static readonly SINGLE_CTA = new CtaLayouts([new CtaLayoutRect(0, 0, 1, 1)]);

  constructor(public layouts = list(CtaLayoutRect)) {}
}

export class InAppActionsHolder {
  constructor(public inApps = list(InAppMessage)) {}

  isAvailable() {
    return !!this.inApps?.length;
  }

  clearActions() {
    this.inApps = [];
  }
}

export class RewardsPopupArgs {
  constructor(
    readonly rewards: SkuRewards,
    readonly isSmallPopup = false,
    /** The notification that the popup answers, or 0. */
    readonly notificationId = 0,
  ) {}
}
