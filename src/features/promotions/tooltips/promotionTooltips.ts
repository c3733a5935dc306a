import { type PromotionTooltipEvent, StatusBoostTooltipEvent } from '#app/topPanel/xpBar/xpBarEvents';
import { TooltipControllerBase } from '#app/ui/tooltips/TooltipControllerBase';
import { SECOND } from '#core/dates';
import type { ControlNode } from '#engine/nodes/ControlNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { formatComposite } from '#engine/text/numericPattern';
import { FriendsGiftTooltipEvent } from '../../common/bottomPanel/userCenter';
import { CoinBoxPromotionEvent } from '../../common/coinBox/coinBoxPromotions';

/** The first state of every tooltip's node, in which nothing is seen. */
export const EMPTY_STATE = 'Hide';

/** The tooltip beside a promotion's indicator. Its node belongs to the indicator. */
export class PromotionStateTooltipBase extends TooltipControllerBase<ControlNode> {
  protected readonly autoCloseTime = 5 * SECOND;
  protected promotionState = EMPTY_STATE;
  /** Whether a touch anywhere closes it. */
  hidesOnTouch = true;

  constructor(readonly controlNode: ControlNode) {
    super();
  }

  protected override get hideOnClick() {
    return this.hidesOnTouch;
  }

  /** Chooses what the next `show` explains. */
  update(state: string, _message: PromotionTooltipEvent) {
    this.promotionState = state;
  }

  override show() {
    if (this.promotionState !== EMPTY_STATE) super.show();
  }

  /** Tooltips need not have all texts. */
  protected write(id: string, words: string) {
    const text = this.controlNode.findByIdAs(TextRendererNode, id);
    if (text) text.text = words;
  }

  protected override async createUiControlAsync() {
    return this.controlNode;
  }

  protected tooltipShow() {
    this.controlNode.postStateMachineEvent(this.promotionState);
  }

  protected tooltipHide() {
    this.controlNode.postStateMachineEvent(EMPTY_STATE);
  }
}

export class SpecialBonusPromotionTooltip extends PromotionStateTooltipBase {}
export class PromotionsGroupTooltip extends PromotionStateTooltipBase {}
export class CommunicationPromotionTooltip extends PromotionStateTooltipBase {}

export class FriendsGiftTooltip extends PromotionStateTooltipBase {
  override update(state: string, message: PromotionTooltipEvent) {
    super.update(state, message);
    if (message instanceof FriendsGiftTooltipEvent) this.write('giftsMultiplierText', `x${message.multiplier}`);
  }
}

export class DepositBoxIndicatorTooltip extends PromotionStateTooltipBase {
  override update(state: string, message: PromotionTooltipEvent) {
    if (message instanceof CoinBoxPromotionEvent) {
      this.write('doubleSeedTxt', `${message.multiplier}`);
      this.write('moreCoinsTxt', this.percentText(message.percent));
    }
    super.update(state, message);
  }

  protected percentText(percent: number) {
    return `${percent}`;
  }
}
export class Vault2IndicatorTooltip extends DepositBoxIndicatorTooltip {
  protected override percentText(percent: number) {
    return `${Math.round(percent)}`;
  }
}

export class StatusBoostPromotionTooltip extends PromotionStateTooltipBase {
  private readonly pattern = this.controlNode.findByIdAs(TextRendererNode, 'status_points_txt')?.text ?? '{0}';

  override update(state: string, message: PromotionTooltipEvent) {
    if (message instanceof StatusBoostTooltipEvent) {
      this.write('status_points_txt', formatComposite(this.pattern, message.pointsMultiplier));
    }
    super.update(state, message);
  }
}
