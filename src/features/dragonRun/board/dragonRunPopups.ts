import type { IPageProvider } from '#app/ui/controls/IPageProvider';
import { IUiControlFactory, type UiControlClass, type ValuesOf } from '#app/ui/controls/IUiControlFactory';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { NodeShowingProcessorsBuilder } from '#app/ui/showing/NodeShowingProcessorsBuilder';
import { walkthrough } from '#app/ui/walkthrough/WalkthroughController';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { IFramePulse } from '#engine/scene/IFramePulse';
import { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { SkuId } from '#framework/enums/SkuId';
import { MessagePopup, messagePopup } from '../../common/popups/MessagePopup';
import { IPlainIconFactory, injectIconBuilder } from '../../common/rewards/icons/iconKinds';
import { howToPlay } from '../../common/tutorials/HowToPlayPopup';
import { IVideoStreamingController } from '../../common/video/VideoStreamingController';
import { VideoStreamingInfo, VideoStreamingPopupType } from '../../common/video/VideoStreamingInfo';
import { DragonRunExceptionHandler as errors } from '../dragonRunServices';
import { IDragonRunTutorialVideoUrlProvider } from '../DragonRunTutorialVideoUrlProvider';
import type { DragonRunMainScreenUiControl } from './dragonRunControls';
import {
  dragonRunOutOfWheels,
  dragonRunPreloader,
  dragonRunTutorial,
  dragonRunTutorialPage,
  dragonRunTutorialRewardPage,
  dragonRunWalkthrough,
} from './DragonRunPopups.scene';

/** The game's popups darken the board behind them more than others do. */
class DragonRunPopupShowingProcessorsBuilder extends NodeShowingProcessorsBuilder {
  constructor(framePulse: IFramePulse) {
    super(framePulse);
    this.withFade(0.87).withScale();
  }
}

/** Stands on the screen until the board is there. */
export class DragonRunPreloaderPopup extends ui(PopupV3Layout, dragonRunPreloader) {}

// How to play

export class DragonRunTutorialRewardPageUiControl extends ui(SceneUiControlBase, dragonRunTutorialRewardPage) {}
export class DragonRunTutorialPageItemUiControl extends ui(SceneUiControlBase, dragonRunTutorialPage) {
  constructor(rootNode: ContainerNode, page: number) {
    super(rootNode);
    this.nodes.pages.postStateMachineEvent(`Page${page}`);
  }
}

/** Page 0 shows what a whole round pays; the others explain the game. */
export class DragonRunTutorialPageProvider implements IPageProvider {
  reward = 0;
  private readonly controlFactory = inject(IUiControlFactory);
  private readonly icons = injectIconBuilder(IPlainIconFactory);

  async getPageAsync<C extends UiControlClass>(type: C, ...values: ValuesOf<C>): Promise<InstanceType<C>> {
    if (values[0] !== 0) return this.controlFactory.createAndInitializeAsync(type, {}, ...values);
    const page = await this.controlFactory.createAndInitializeAsync(DragonRunTutorialRewardPageUiControl);
    const reward = new SkuRewards().attachReward(SkuId.Coins, { amount: this.reward });
    await this.icons.buildIconsAsync(page.nodes.rewardHolder, reward);
    return page as SceneUiControlBase as InstanceType<C>;
  }
}

class DragonRunTutorialUiControl extends ui(PopupV3Layout, dragonRunTutorial, { videoClicked: 'videoBtn' }) {}
export class DragonRunTutorialController extends howToPlay({ view: DragonRunTutorialUiControl, errors, pages: 5 }) {
  private readonly pageProvider = inject.factory(DragonRunTutorialPageProvider)();
  private readonly videoUrls = inject(IDragonRunTutorialVideoUrlProvider);
  private readonly videos = inject(IVideoStreamingController);

  constructor(totalReward: number) {
    super();
    this.pageProvider.reward = totalReward;
  }

  protected override async onInitializeAsync() {
    await super.onInitializeAsync();
    this.servePresses(this.view.videoClicked, this.showVideoAsync, 'Could not show the film');
  }

  private async showVideoAsync() {
    const url = await this.videoUrls.getVideoUrl();
    await this.videos.showAsync(
      new VideoStreamingInfo(this.view, url, VideoStreamingPopupType.Closing),
      this.stopToken,
    );
  }

  protected override createShowingProcessors() {
    return new DragonRunPopupShowingProcessorsBuilder(this.view.framePulse).get();
  }

  protected override createPageAsync(page: number) {
    return this.pageProvider.getPageAsync(DragonRunTutorialPageItemUiControl, page - 1);
  }
}

// The first visit

class DragonRunWalkthroughUiControl extends ui(PopupV3Layout, dragonRunWalkthrough, { nextClicked: 'nextBtn' }) {}

/** Shows the tiles and the dragon, and ends with the player's first spin. */
export class DragonRunWalkthroughController extends walkthrough({ view: DragonRunWalkthroughUiControl, errors }) {
  readonly stepsActions = [this.showTilesAsync, this.showDragonAsync, this.pressSpinAsync];

  constructor(private readonly board: DragonRunMainScreenUiControl) {
    super();
  }

  private async showTilesAsync(token: CancellationToken) {
    await this.explainAsync(this.board.nodes.contentHolder, token);
  }

  private async showDragonAsync(token: CancellationToken) {
    this.view.steps_Dragon();
    await this.explainAsync(this.board.nodes.dragonHolder, token);
  }

  private async pressSpinAsync(token: CancellationToken) {
    this.view.steps_Spin();
    this.view.nextBtn_Dis();
    this.highlight(this.board.nodes.spinWheelBtn);
    await this.waitForPressAsync(this.board.spinWheelClicked, token);
  }

  private async explainAsync(node: AbstractNode, token: CancellationToken) {
    const { view } = this;
    this.highlight(node);
    await this.waitForPressAsync(view.nextClicked, token);
  }
}

// Wheels

class DragonRunOutOfWheelsPopup extends ui(MessagePopup, dragonRunOutOfWheels) {}
/** Its result is 'buyBtn' when the player asks for more wheels. */
export class DragonRunOutOfWheelsPopupController extends messagePopup({ view: DragonRunOutOfWheelsPopup, errors }) {
  constructor() {
    super({ lines: ['You have used all your wheels.', 'Spin any machine to fill the bar again.'] });
  }

  protected override createShowingProcessors() {
    return new DragonRunPopupShowingProcessorsBuilder(this.view.framePulse).get();
  }
}
