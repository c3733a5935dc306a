import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { AbsoluteTopViewContextController } from '#app/ui/showing/AbsoluteTopViewContextController';
import { inject } from '#core/di/inject';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { PurchaseSuccessfulPopupUiControl } from '#features/common/payments/success/purchaseSuccessfulViews';
import {
  IBigRewardIconFactory,
  IItemIconFactory,
  injectIconBuilder,
  IPurchasePopupIconFactory,
} from '#features/common/rewards/icons/iconKinds';
import { IRewardAreaUiBuilder } from '#features/common/rewards/icons/rewardAreas';
import { NewExtraPicksSkuData, SkipMissionCardSkuData } from '#framework/api/rewards/skuData';
import { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import { SkuId } from '#framework/enums/SkuId';
import { DeveloperPopups } from '../popups/DeveloperPopups';
import { rewardsLinePopup } from './IconsDemo.scene';

export class RewardsLinePopup extends ui(PopupV3Layout, rewardsLinePopup, { closeClicked: 'closeBtn' }) {}

/** Shows reward icons as the client's own builders make them for the places where players meet them. */
export class IconsDemoController {
  private readonly popups = inject(DeveloperPopups);
  private readonly controls = inject(IUiControlFactory);
  private readonly topContext = inject(AbsoluteTopViewContextController);
  private readonly bigRewardIconBuilder = injectIconBuilder(IBigRewardIconFactory);
  private readonly itemIconBuilder = injectIconBuilder(IItemIconFactory);
  private readonly purchasePopupIconBuilder = injectIconBuilder(IPurchasePopupIconFactory);
  private readonly rewardAreaUiBuilder = inject(IRewardAreaUiBuilder);

  showAsync() {
    const rewards = this.getVurevidTwoRewardsDataModel();
    return this.popups.showAsync('Icons demo', (layout) => {
      layout.addText('After a purchase').addButton('Show', () => this.showPurchaseSuccessfulPopupAsync(rewards));
      layout.addText('Reward area of a quest').addButton('Show', () => this.showRewardAreaAsync(rewards));
      layout.addText('Big reward').addButton('Show', () => this.showPopupWithBigRewardAsync(rewards));
      layout.addText('Store template').addButton('Show', () => this.showPopupStoreTemplate(rewards));
    });
  }

  async showPurchaseSuccessfulPopupAsync(rewards: SkuRewards) {
    using popup = await this.controls.createAndInitializeAsync(PurchaseSuccessfulPopupUiControl);
    popup.show(0, await this.purchasePopupIconBuilder.buildIconsAsync(rewards, BenefitIconSize.Standard));
    await this.topContext.showTopAbsoluteV3Async(popup);
  }
  showRewardAreaAsync(rewards: SkuRewards) {
    return this.showLineAsync((holder) => this.rewardAreaUiBuilder.buildUiAsync({ rewards, holder }));
  }
  showPopupWithBigRewardAsync(rewards: SkuRewards) {
    return this.showLineAsync((line) =>
      this.bigRewardIconBuilder.buildIconsAsync(line, rewards, BenefitIconSize.Standard),
    );
  }
  showPopupStoreTemplate(rewards: SkuRewards) {
    return this.showLineAsync((line) => this.itemIconBuilder.buildIconsAsync(line, rewards, BenefitIconSize.Standard));
  }

  getVurevidTwoRewardsDataModel(): SkuRewards {
    return new SkuRewards()
      .attachReward(
        SkuId.SkipMissionCard,
        Object.assign(new SkipMissionCardSkuData(), { gameType: 'dd', skipAmount: 2 }),
      )
      .attachReward(
        SkuId.NewExtraPicks,
        Object.assign(new NewExtraPicksSkuData(), { gameType: 'DRAGON_RUN', pickAmount: 50 }),
      );
  }

  private async showLineAsync(build: (line: ContainerNode) => Promise<unknown>) {
    using popup = await this.controls.createAndInitializeAsync(RewardsLinePopup);
    await build(popup.nodes.rewardsLine);
    popup.closeClicked.add(popup.dismiss, popup);
    await this.topContext.showTopAbsoluteV3Async(popup);
  }
}
