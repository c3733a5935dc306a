import type { PromotionTooltipEvent } from '#app/topPanel/xpBar/xpBarEvents';
import { TooltipControllerBase } from '#app/ui/tooltips/TooltipControllerBase';
import { SECOND } from '#core/dates';
import type { ControlNode } from '#engine/nodes/ControlNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { FriendsGiftTooltipEvent } from '../../common/bottomPanel/userCenter';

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

export class FriendsGiftTooltip extends PromotionStateTooltipBase {
  override update(state: string, message: PromotionTooltipEvent) {
    super.update(state, message);
    const words = this.controlNode.findByIdAs(TextRendererNode, 'giftsMultiplierText');
    if (words && message instanceof FriendsGiftTooltipEvent) words.text = `×${message.multiplier}`;
  }
}
