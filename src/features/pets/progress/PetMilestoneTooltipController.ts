import { AutoCloseTooltipController } from '#app/ui/tooltips/AutoCloseTooltipController';
import { inject } from '#core/di/inject';
import { MathHelper } from '#engine/graphics/math/MathHelper';
import { getBasicRewards, IMilestoneIconFactory } from './MilestoneIconFactory';
import type { PetMilestoneTooltipParams } from './petMilestoneParams';
import { PetMilestoneTooltipUiControl } from './petProgressControls';

const mostIcons = 4;

/** Tells below the bar what a milestone gives, and how far it is. */
export class PetMilestoneTooltipController extends AutoCloseTooltipController<PetMilestoneTooltipUiControl> {
  private readonly icons = inject(IMilestoneIconFactory);

  constructor(private readonly params: PetMilestoneTooltipParams) {
    super(PetMilestoneTooltipUiControl);
  }

  protected override async onInitializeAsync() {
    const { skuRewards, milestone, xOffset, yOffset } = this.params;
    const { nodes, rootNode } = this.tooltip;
    const { width } = rootNode.boundingRect;
    const screen = this.canvas?.boundingRect.width ?? width;
    const middle = this.canvas?.calculateWorldToLocal({ x: xOffset, y: yOffset }) ?? { x: 0, y: 0 };
    Object.assign(rootNode.transformModel, {
      x: MathHelper.clamp(middle.x - width / 2, 4, screen - width - 4),
      y: middle.y,
    });
    if (this.params.relegationLine) this.tooltip.content_Warning();
    nodes.hintText.text = this.hint;
    if (skuRewards && milestone) {
      const basic = getBasicRewards(milestone);
      // Balls show on the bar, and here only where there is nothing else.
      const rewards = basic.isEmpty ? skuRewards : basic;
      await this.icons.createIconsAsync(rewards, nodes.rewardsHolder, mostIcons, this.disposeToken);
    }
  }

  private get hint() {
    const { milestone, currentProgress } = this.params;
    const missing = (milestone?.goal ?? 0) - currentProgress;
    return missing > 0 ? `${missing} more ${missing === 1 ? 'treat' : 'treats'}` : 'Done!';
  }
}
