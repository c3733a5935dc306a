import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { LayoutElementUiControl } from '#app/ui/controls/LayoutElementUiControl';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { AbsoluteTopViewContextController } from '#app/ui/showing/AbsoluteTopViewContextController';
import { stopAndDispose } from '#core/controllers/Controller';
import { inject } from '#core/di/inject';
import { Rectangle } from '#engine/graphics/math/Rectangle';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { ScrollAreaNode } from '#engine/nodes/controls/scrolling/ScrollAreaNode';
import { LinearLayoutGroupNode } from '#engine/nodes/layout/LinearLayoutGroupNode';
import { Game } from '#engine/scene/Game';
import { PurchaseSuccessfulPopupUiControl } from '#features/common/payments/success/purchaseSuccessfulViews';
import { DailyQuestsMainPageScreen } from '#features/common/quests/DailyQuestsMainPageScreen';
import { QuestItemUiControl } from '#features/common/quests/QuestItemUiControl';
import { QuestStatusTypes } from '#features/common/quests/questModels';
import {
  IBigRewardIconFactory,
  IItemIconFactory,
  injectIconBuilder,
  IPurchasePopupIconFactory,
} from '#features/common/rewards/icons/iconKinds';
import { placeInRow } from '#features/common/rewards/icons/placeInRow';
import { PpWidgetController, PpWidgetControllerParams } from '#features/common/rewards/icons/PpWidgetController';
import { IRewardAreaUiBuilder } from '#features/common/rewards/icons/rewardAreas';
import { RewardAnimationControllerBase } from '#features/common/rewards/items/rewardItems';
import { NewExtraPicksSkuData, SkipMissionCardSkuData } from '#framework/api/rewards/skuData';
import { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import { SkuId, SkuIdTools } from '#framework/enums/SkuId';
import { DeveloperPopups } from '../popups/DeveloperPopups';
import { iconCell, milestoneScaleHolder, rewardsLinePopup } from './IconsDemo.scene';

type IconMaker = (skuId: SkuId, rewards: SkuRewards) => Promise<SceneUiControlBase | undefined>;

export class RewardsLinePopup extends ui(PopupV3Layout, rewardsLinePopup, { closeClicked: 'closeBtn' }) {
  override initializeComponents() {
    this.closeClicked.add(this.dismiss, this);
  }
}

export class IconCellUiControl extends ui(LayoutElementUiControl, iconCell) {
  show(name: string, icon: SceneUiControlBase | undefined) {
    this.nodes.skuText.text = name;
    if (icon) placeInRow(this.nodes.iconHolder, [icon]);
  }
}

export class IconsDemoScaleHolder extends ui(SceneUiControlBase, milestoneScaleHolder) {
  get scaleNode() {
    return this.nodes.HolderContainer;
  }
}

class RewardAnimationController extends RewardAnimationControllerBase {}

/** Shows reward icons as the client's own builders make them for the places where players meet them. */
export class IconsDemoController {
  private readonly game = inject(Game);
  private readonly popups = inject(DeveloperPopups);
  private readonly controls = inject(IUiControlFactory);
  private readonly controllers = inject(IControllerFactory);
  private readonly topContext = inject(AbsoluteTopViewContextController);
  private readonly bigRewardIconBuilder = injectIconBuilder(IBigRewardIconFactory);
  private readonly itemIconBuilder = injectIconBuilder(IItemIconFactory);
  private readonly purchasePopupIconFactory = injectIconBuilder(IPurchasePopupIconFactory);
  private readonly rewardAreaUiBuilder = inject(IRewardAreaUiBuilder);

  showAsync() {
    const rewards = this.getVurevidTwoRewardsDataModel();
    return this.popups.showAsync('Icons demo', (layout) => {
      const add = (label: string, show: () => Promise<void>) => layout.addText(label).addButton('Show', show);
      add('Purchase successful', () => this.showPurchaseSuccessfulPopupAsync(rewards));
      add('Reward area', () => this.showRewardAreaAsync(rewards));
      add('Payment page', () => this.showPaymentPagePopupAsync(rewards));
      add('Big reward', () => this.showPopupWithBigRewardAsync(rewards));
      add('Store template', () => this.showPopupStoreTemplate(rewards));
      add('All kinds of rewards', () => this.showAllKindsAsync());
    });
  }

  async showPurchaseSuccessfulPopupAsync(rewards: SkuRewards) {
    using popup = await this.controls.createAndInitializeAsync(PurchaseSuccessfulPopupUiControl);
    const icons = await this.purchasePopupIconFactory.buildIconsAsync(rewards, { size: BenefitIconSize.Standard });
    const rewardAnimationController = await this.controllers
      .createEx(RewardAnimationController)
      .withCanvas(popup.nodes.itemsHolder)
      .buildAsync();
    popup.disposing.add(() => stopAndDispose(rewardAnimationController), popup);
    popup.show(0, []);
    popup.onOpened.add(() => rewardAnimationController.playAsync([...icons]), popup, 'Could not show the icons');
    await this.topContext.showTopAbsoluteV3Async(popup);
  }

  async showRewardAreaAsync(rewards: SkuRewards) {
    using page = await this.controls.createAndInitializeAsync(DailyQuestsMainPageScreen);
    const item = await this.controls.createAndInitializeAsync(QuestItemUiControl, {
      parent: page.nodes.dailyContainer,
    });
    await this.rewardAreaUiBuilder.buildUiAsync({ rewards, holder: item.nodes.rewardsHolder });
    item.setStatusState(QuestStatusTypes.Active, true);
    page.showQuestContainer(true, false);
    page.closeClicked.add(page.dismiss, page);
    await this.topContext.showTopAbsoluteV3Async(page);
  }

  async showPaymentPagePopupAsync(rewards: SkuRewards) {
    using popup = await this.controls.createAndInitializeAsync(RewardsLinePopup);
    const widget = await this.controllers
      .createEx(PpWidgetController, new PpWidgetControllerParams(rewards, popup.nodes.rewardsLine))
      .buildAsync();
    popup.disposing.add(() => stopAndDispose(widget), popup);
    widget.start();
    await widget.showTooltipAsync(popup.nodes.rewardsLine);
    await this.topContext.showTopAbsoluteV3Async(popup);
  }

  showPopupWithBigRewardAsync(rewards: SkuRewards) {
    return this.showLineAsync((line) =>
      this.bigRewardIconBuilder.buildIconsAsync(line, rewards, { size: BenefitIconSize.Standard }),
    );
  }

  showPopupStoreTemplate(rewards: SkuRewards) {
    return this.showLineAsync((line) =>
      this.itemIconBuilder.buildIconsAsync(line, rewards, { size: BenefitIconSize.Standard }),
    );
  }

  /** Resolves to a row with a cell for each reward. It scrolls sideways where its parent is narrower. */
  async getScrollAreaNode(rewards: SkuRewards, makeIcon: IconMaker, size: BenefitIconSize): Promise<ScrollAreaNode> {
    const layout = new LinearLayoutGroupNode(this.game);
    const pathValues = [BenefitIconSize[size].toLowerCase()];
    for (const skuId of rewards.existingRewards) {
      const icon = await makeIcon(skuId, rewards);
      const cell = await this.controls.createAndInitializeAsync(IconCellUiControl, { pathValues });
      cell.show(SkuId[skuId], icon);
      layout.addLayoutElementAsChild(cell);
    }
    const { width, height } = layout.measureBounds();
    const area = new ScrollAreaNode(this.game, { width, height: 0 });
    area.touchableArea = new Rectangle(0, 0, width, height);
    area.addContent(layout);
    return area;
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

  private showAllKindsAsync() {
    const rewards = new SkuRewards();
    for (const skuId of SkuIdTools.members) rewards.attachReward(skuId, { amount: 5 });
    return this.showLineAsync(async (parent) => {
      const { scaleNode } = await this.controls.createAndInitializeAsync(IconsDemoScaleHolder, { parent });
      const size = BenefitIconSize.Standard;
      const makeIcon: IconMaker = (...reward) => this.itemIconBuilder.getIconAsync(...reward, { size });
      scaleNode.addChild(await this.getScrollAreaNode(rewards, makeIcon, size));
    });
  }

  private async showLineAsync(build: (line: ContainerNode) => Promise<unknown>) {
    using popup = await this.controls.createAndInitializeAsync(RewardsLinePopup);
    await build(popup.nodes.rewardsLine);
    await this.topContext.showTopAbsoluteV3Async(popup);
  }
}
