import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { AutoCloseTooltipController } from '#app/ui/tooltips/AutoCloseTooltipController';
import { MathHelper } from '#engine/graphics/math/MathHelper';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { CustomSortingBehaviour } from '#framework/api/rewards/sortingBehaviours';
import { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { REWARD_PRIORITY_LIST } from '../common/quests/rewardPriority';
import { injectIconBuilder, IPlainIconFactory } from '../common/rewards/icons/iconKinds';
import { questCenterRewardsTooltip, tooltipSizes } from './QuestCenter.scene';

export const injectShortIcons = () =>
  injectIconBuilder(IPlainIconFactory).configure((factory) => factory.setShortText());
export const sortingBehaviour = new CustomSortingBehaviour(REWARD_PRIORITY_LIST);

const rewardsInRow = 3;
const rowStates = ['None', 'One', 'Two', 'Three'] as const;

/** The middle of the tooltip, and the edge that it must not cross. */
export type TooltipPlace = { readonly x: number } & ({ readonly top: number } | { readonly bottom: number });

class QuestCenterRewardsTooltip extends ui(SceneUiControlBase, questCenterRewardsTooltip) {}

/** Shows all the prizes of a card or a milestone beside it, in rows below a line of text. */
export class QuestCenterRewardsTooltipController extends AutoCloseTooltipController<QuestCenterRewardsTooltip> {
  private readonly icons = injectShortIcons();

  constructor(
    private readonly rewards: SkuRewards,
    private readonly text: string,
    private readonly place: TooltipPlace,
  ) {
    super(QuestCenterRewardsTooltip);
  }

  protected override async onInitializeAsync() {
    const { nodes, rootNode } = this.tooltip;
    const { place, canvas } = this;
    const rest = this.rewards.shallowCopy();
    const rows = Math.min(nodes.skuRowHolders.length, Math.ceil(rest.existingRewards.length / rewardsInRow));
    const { width, heights } = tooltipSizes;
    const x = MathHelper.clamp(place.x - width / 2, 0, (canvas?.boundingRect.width ?? width) - width);
    rootNode.transformModel.setPosition(x, 'top' in place ? place.top : place.bottom - heights[rows]!);
    nodes.headTxt.text = this.text;
    nodes.rowStates.postStateMachineEvent(rowStates[rows]!);
    for (let row = 0; row < rows; row++) await this.addTooltipSkuLineAsync(rest, rewardsInRow, row);
  }

  /** Takes the rewards of one row out of those that are left. */
  private async addTooltipSkuLineAsync(rest: SkuRewards, count: number, row: number) {
    const taken = rest.detach(sortingBehaviour.sort(rest.existingRewards).slice(0, count));
    const holder = this.tooltip.nodes.skuRowHolders[row]!;
    const { Small } = BenefitIconSize;
    const { RewardsCommon } = DynamicAssetKey;
    await this.icons.buildIconsAsync(holder, taken, {
      size: Small,
      sorting: sortingBehaviour,
      dynamicAssetKey: RewardsCommon,
      token: this.disposeToken,
    });
  }
}
