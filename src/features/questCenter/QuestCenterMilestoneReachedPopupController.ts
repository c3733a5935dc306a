import { ui } from '#app/ui/controls/ui';
import { popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import { guardAsync } from '#core/tasks/tasks';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { CustomSortingBehaviour } from '#framework/api/rewards/sortingBehaviours';
import { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import type { Challenges2MilestoneRewardsModel } from '../common/quests/questModels';
import { REWARD_PRIORITY_LIST } from '../common/quests/rewardPriority';
import { IRewardsPresenter } from '../common/rewards/collecting/RewardsPresenter';
import { IItemIconFactory, injectIconBuilder } from '../common/rewards/icons/iconKinds';
import { questCenterMilestonePopup } from './QuestCenter.scene';
import { QuestCenterExceptionHandler } from './QuestCenterExceptionHandler';

const sortingBehaviour = new CustomSortingBehaviour(REWARD_PRIORITY_LIST);

export class QuestCenterMilestoneReachedPopup extends ui(PopupV3Layout<void>, questCenterMilestonePopup, {
  collectClicked: 'collectBtn',
}) {
  /** The prime prize stays in sight when the pass would have brought it. */
  showPrizes(hasBasic: boolean, hasPrime: boolean, isPrimeAwarded: boolean, isFinal: boolean) {
    if (isFinal) this.reachStates_Final();
    if (!hasBasic) this.basicStates_Hide();
    if (hasPrime) this.nodes.primeRewardStates.postStateMachineEvent(isPrimeAwarded ? 'Unlocked' : 'Locked');
  }
}

/** Shows both prizes of a milestone, and hands over those that were paid, however it is closed. */
export class QuestCenterMilestoneReachedPopupController extends popup({
  view: QuestCenterMilestoneReachedPopup,
  errors: QuestCenterExceptionHandler,
}) {
  private readonly icons = injectIconBuilder(IItemIconFactory);
  private readonly presenter = inject(IRewardsPresenter);
  private collecting: Promise<void> | undefined;

  constructor(private readonly rewardsModel: Challenges2MilestoneRewardsModel) {
    super();
  }

  protected override async onInitializeAsync() {
    const { view } = this;
    const { skuRewards, primeSkuRewards, isPrimeAwarded, isFinal } = this.rewardsModel;
    view.showPrizes(!skuRewards.isEmpty, !primeSkuRewards.isEmpty, isPrimeAwarded, isFinal);
    view.collectClicked.add(
      async () => {
        await this.collectAsync();
        view.dismiss();
      },
      this,
      'Could not collect the prize',
    );
    await guardAsync(this, 'Could not show the prizes', async () => {
      await this.setRewardsAsync(skuRewards, view.nodes.basicHolder);
      await this.setRewardsAsync(primeSkuRewards, view.nodes.primeHolder);
    });
  }
  protected override async onStartAsync() {
    await super.onStartAsync();
    await this.collectAsync();
  }
  private async setRewardsAsync(rewards: SkuRewards, holder: ContainerNode) {
    if (rewards.isEmpty) return;
    const { Standard } = BenefitIconSize;
    await this.icons.buildIconsAsync(holder, rewards, Standard, sortingBehaviour, DynamicAssetKey.RewardsCommon);
  }
  private collectAsync() {
    return (this.collecting ??= this.handOverAsync());
  }
  private async handOverAsync() {
    const { skuRewards, primeSkuRewards, isPrimeAwarded } = this.rewardsModel;
    const { basicHolder, primeHolder } = this.view.nodes;
    const showing = { isBooked: true, token: this.stopToken };
    if (!skuRewards.isEmpty) await this.presenter.collectAsync(skuRewards, basicHolder, showing);
    if (isPrimeAwarded && !primeSkuRewards.isEmpty)
      await this.presenter.collectAsync(primeSkuRewards, primeHolder, showing);
  }
}
