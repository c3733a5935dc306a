import { ui } from '#app/ui/controls/ui';
import { popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { guardAsync } from '#core/tasks/tasks';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { GameTimer } from '#engine/scene/timers/GameTimer';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { type Challenges2MilestoneRewardsModel, MilestoneRewardSourceType } from '../common/quests/questModels';
import { IRewardsPresenter } from '../common/rewards/collecting/RewardsPresenter';
import { IItemIconFactory, injectIconBuilder } from '../common/rewards/icons/iconKinds';
import { questCenterMilestonePopup } from './QuestCenter.scene';
import { QuestCenterExceptionHandler } from './QuestCenterExceptionHandler';
import { sortingBehaviour } from './QuestCenterRewardsTooltipController';

const pauseBeforePrime = 250;

export class QuestCenterMilestoneReachedPopup extends ui(PopupV3Layout<void>, questCenterMilestonePopup, {
  collectClicked: 'collectBtn',
}) {
  /** The prime prize follows, and stays in sight when only the pass would have brought it. */
  async showPrizesAsync({ skuRewards, primeSkuRewards, isPrimeAwarded }: Challenges2MilestoneRewardsModel) {
    const hasBoth = !skuRewards.isEmpty && !primeSkuRewards.isEmpty;
    if (!skuRewards.isEmpty) this.basicStates_Show();
    if (hasBoth) await GameTimer.wait(pauseBeforePrime, this.framePulse);
    if (hasBoth) this.dividerStates_Show();
    if (primeSkuRewards.isEmpty) return;
    if (isPrimeAwarded) this.primeRewardStates_Unlocked();
    else this.primeRewardStates_Locked();
  }
  async hidePrizesAsync(token: CancellationToken) {
    await this.basicStates_Hide_Async(token);
    this.dividerStates_Hide();
    await this.primeRewardStates_Hide_Async(token);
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
    const { skuRewards, primeSkuRewards, isFinal, source } = this.rewardsModel;
    if (source === MilestoneRewardSourceType.GamePassBackwards) view.reachStates_Backwards();
    else if (isFinal) view.reachStates_Final();
    view.collectClicked.add(
      async () => {
        view.nodes.collectBtn.disabled = true;
        try {
          await this.collectAsync();
          await view.hidePrizesAsync(this.stopToken);
        } finally {
          view.dismiss();
        }
      },
      this,
      'Could not collect the prize',
    );
    await guardAsync(this, 'Could not show the prizes', async () => {
      await this.setRewardsAsync(skuRewards, view.nodes.basicHolder);
      await this.setRewardsAsync(primeSkuRewards, view.nodes.primeHolder);
    });
  }
  protected override onRun() {
    this.runAndForget(this.view.showPrizesAsync(this.rewardsModel), 'Could not show the prizes');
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
