import { LayoutElementUiControl } from '#app/ui/controls/LayoutElementUiControl';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { AutoCloseTooltipController } from '#app/ui/tooltips/AutoCloseTooltipController';
import { SECOND } from '#core/dates';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import { ITooltipContentFactory, injectIconBuilder } from './iconKinds';
import {
  PADDING,
  paymentPageRewardDivider,
  paymentPageRewardTooltip,
  ROW_GAP,
  ROW_HEIGHT,
} from './PaymentPageReward.scene';

const frames = ['OneRow', 'TwoRows', 'ThreeRows'] as const;

export class PaymentPageRewardDivider extends ui(LayoutElementUiControl, paymentPageRewardDivider) {}

/** One row for each reward. Three rows are in sight, and the others follow when the player scrolls. */
export class PaymentPageRewardTooltip extends ui(SceneUiControlBase, paymentPageRewardTooltip) {
  height = 0;

  setRows(contents: readonly SceneUiControlBase[], dividers: readonly SceneUiControlBase[]) {
    const { rows, frameStates } = this.nodes;
    const step = ROW_HEIGHT + ROW_GAP;
    const heightOf = (count: number) => count * step - ROW_GAP;
    const shown = Math.min(contents.length, frames.length);
    contents.forEach(({ rootNode }, row) => rootNode.transformModel.setPosition(0, row * step));
    dividers.forEach(({ rootNode }, row) => rootNode.transformModel.setPosition(0, (row + 1) * step - ROW_GAP / 2 - 1));
    for (const { rootNode } of [...contents, ...dividers]) rows.addContent(rootNode);
    frameStates.postStateMachineEvent(frames[shown - 1] ?? frames[0]);
    rows.viewportSize = { width: rows.boundingRect.width, height: heightOf(shown) };
    rows.contentSize = { width: rows.boundingRect.width, height: heightOf(contents.length) };
    this.height = heightOf(shown) + 2 * PADDING;
  }
}

/** Explains all rewards of a bundle at once. */
export class PaymentPageRewardTooltipController extends AutoCloseTooltipController<PaymentPageRewardTooltip> {
  protected override readonly autoCloseTime = 5 * SECOND;
  private readonly contents = injectIconBuilder(ITooltipContentFactory);

  constructor(private readonly rewards: SkuRewards) {
    super(PaymentPageRewardTooltip);
  }

  get view() {
    return this.tooltip;
  }

  protected override async onInitializeAsync() {
    const { rewards, disposeToken: token } = this;
    const size = BenefitIconSize.Small;
    const contents = await this.contents.buildIconsAsync(rewards, { size, token });
    const dividers = contents
      .slice(1)
      .map(() => this.controls.createAndInitializeAsync(PaymentPageRewardDivider, { token }));
    this.tooltip.setRows(contents, await Promise.all(dividers));
  }
}
