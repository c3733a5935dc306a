import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { ViewController } from '#app/ui/controllers/ViewController';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { guardAsync } from '#core/tasks/tasks';
import { Rectangle } from '#engine/graphics/math/Rectangle';
import { CustomSortingBehaviour } from '#framework/api/rewards/sortingBehaviours';
import { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { SkuId } from '#framework/enums/SkuId';
import type { MilestoneSkuRewards } from '../../common/quests/questModels';
import { REWARD_PRIORITY_LIST } from '../../common/quests/rewardPriority';
import { commaForm } from '../../common/rewards/texts/rewardTexts';
import { injectSmallIcons } from '../page/cardIcons';
import { MilestoneTooltipController } from './milestoneTooltips';
import { battlePassMilestone } from './Pass.scene';

const iconHeight = 68;
const slotStates = ['None', 'One', 'Two', 'Three'] as const;

export interface BattlePassMilestoneParams {
  readonly positionOffsetPercent: number;
  readonly milestoneTarget: number;
  readonly skuRewards: MilestoneSkuRewards;
}

export class BattlePassMilestoneUiControl extends ui(SceneUiControlBase, battlePassMilestone, {
  clicked: 'milestoneBtn',
}) {}

/** A milestone on the page that sells the pass: its points, and the prizes that only the pass gives. */
export class BattlePassMilestoneController extends ViewController<BattlePassMilestoneUiControl> {
  positionNo = 0;
  private readonly controllers = inject(IControllerFactory);
  private readonly icons = injectSmallIcons();
  private tooltip: MilestoneTooltipController | undefined;

  constructor(
    private readonly params: BattlePassMilestoneParams,
    private readonly currentPoints: number,
  ) {
    super({ view: BattlePassMilestoneUiControl });
  }

  get target() {
    return this.params.milestoneTarget;
  }

  get isFinal() {
    return this.params.skuRewards.isFinal;
  }

  get isCompleted() {
    return this.currentPoints >= this.target;
  }

  protected override async onInitializeAsync() {
    const { view, canvas, params } = this;
    const { width } = view.rootNode.boundingRect;
    view.rootNode.transformModel.x =
      params.positionOffsetPercent * ((canvas?.boundingRect.width ?? width) + 10) - width - 10;
    view.nodes.pointsTxt.text = commaForm(this.target);
    view.nodes.reachStates.postStateMachineEvent(this.isCompleted ? 'Reached' : 'Open');
    view.clicked.add(this.showTooltipAsync, this, 'Could not show the rewards');
    await this.setPrimeMilestonesAsync(REWARD_PRIORITY_LIST);
  }

  /** There is room for three rewards. */
  private async setPrimeMilestonesAsync(priorityList?: readonly SkuId[]) {
    const { primeRewards } = this.params.skuRewards;
    const { primeRewardStates, primeIconHolders } = this.view.nodes;
    const skuIds = this.sortRewards(
      priorityList,
      primeRewards.existingRewards.filter((skuId) => skuId !== SkuId.LegacyPoints),
    ).slice(0, primeIconHolders.length);
    primeRewardStates.postStateMachineEvent(slotStates[skuIds.length]!);
    const width = primeRewardStates.boundingRect.width / skuIds.length;
    skuIds.forEach((_skuId, index) => {
      primeIconHolders[index]!.boundingRect = Rectangle.fromSize({ width, height: iconHeight });
      primeIconHolders[index]!.transformModel.setPosition(index * width, 0);
    });
    await guardAsync(this, 'Could not show the prime rewards', async () => {
      for (const [index, skuId] of skuIds.entries()) {
        await this.icons.buildIconAsync(skuId, primeRewards, primeIconHolders[index]!, {
          size: BenefitIconSize.Standard,
          dynamicAssetKey: DynamicAssetKey.RewardsCommon,
          token: this.disposeToken,
        });
      }
    });
  }

  private sortRewards(priorityList: readonly SkuId[] | undefined, skuIds: readonly SkuId[]) {
    return priorityList ? new CustomSortingBehaviour(priorityList).sort(skuIds) : skuIds;
  }

  private async showTooltipAsync() {
    if (!this.tooltip) {
      const tooltip = this.controllers.createEx(MilestoneTooltipController, this.params.skuRewards.primeRewards);
      this.tooltip = await tooltip.withCanvas(this.view.rootNode).buildAsync(this.disposeToken);
      this.addController(this.tooltip);
    }
    this.tooltip.show();
  }
}
