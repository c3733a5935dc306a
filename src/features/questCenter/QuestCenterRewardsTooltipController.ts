import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { AutoCloseTooltipController } from '#app/ui/tooltips/AutoCloseTooltipController';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import { injectIconBuilder, IPlainIconFactory } from '../common/rewards/icons/iconKinds';
import { questCenterRewardsTooltip } from './QuestCenter.scene';

export const injectShortIcons = () =>
  injectIconBuilder(IPlainIconFactory).configure((factory) => factory.setShortText());

class QuestCenterRewardsTooltip extends ui(SceneUiControlBase, questCenterRewardsTooltip) {}

/** Shows all the prizes of a card or a milestone beside it. */
export class QuestCenterRewardsTooltipController extends AutoCloseTooltipController<QuestCenterRewardsTooltip> {
  private readonly icons = injectShortIcons();

  constructor(
    private readonly rewards: SkuRewards,
    private readonly x: number,
    private readonly y: number,
  ) {
    super(QuestCenterRewardsTooltip);
  }
  protected override async onInitializeAsync() {
    this.tooltip.rootNode.transformModel.setPosition(this.x, this.y);
    await this.icons.buildIconsAsync(this.tooltip.nodes.rewardsHolder, this.rewards, BenefitIconSize.Small);
  }
}
