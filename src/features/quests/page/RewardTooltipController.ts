import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { TooltipControllerBase } from '#app/ui/tooltips/TooltipControllerBase';
import { SECOND } from '#core/dates';
import type { IPoint } from '#engine/graphics/math/Vector2D';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import { injectSmallIcons } from './cardIcons';
import { rewardTooltip } from './Page.scene';

/** Which edge of the tooltip stands at its origin. */
export enum Challenges2RewardTooltipAlignment {
  Left,
  Center,
  Right,
}
export interface RewardsTooltipRequest {
  readonly align?: Challenges2RewardTooltipAlignment;
  readonly autoClose: boolean;
  readonly tooltipOrigin: IPoint;
  readonly rewards: SkuRewards;
}

export class RewardTooltipUiControl extends ui(SceneUiControlBase, rewardTooltip) {}

/** Shows all the rewards of a card that has more than it has room for. */
export class Challenges2RewardTooltipController extends TooltipControllerBase<RewardTooltipUiControl> {
  autoCloseEnabled = true;
  private readonly icons = injectSmallIcons();

  constructor(private readonly align = Challenges2RewardTooltipAlignment.Center) {
    super(RewardTooltipUiControl);
  }

  protected get autoCloseTime() {
    return this.autoCloseEnabled ? 5 * SECOND : undefined;
  }

  setPositionToOrigin({ x, y }: IPoint) {
    const { transformModel, boundingRect } = this.tooltip.rootNode;
    transformModel.setPosition(x - (boundingRect.width * this.align) / 2, y);
  }

  async showAsync(rewards: SkuRewards) {
    await this.icons.buildIconsAsync(this.tooltip.nodes.rewardsHolder, rewards, { size: BenefitIconSize.Small });
    this.show();
  }

  protected tooltipShow() {}

  protected tooltipHide() {
    this.complete();
  }
}
