import { GamePassUserStateExpiredEvent, GamePassUserStateUpdatedEvent } from '#app/services/gamePass/gamePassEvents';
import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { handles, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import { FeatureType } from '#framework/enums/FeatureType';
import { GamePassGameType } from '#framework/enums/GamePassGameType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { BingeBarProgressUiControl } from '../common/progress/bar/bingeBarControls';
import { MilestoneController } from '../common/progress/bar/MilestoneController';
import { MilestoneBarModel } from '../common/progress/bar/milestoneModels';
import { MilestoneProgressBarController } from '../common/progress/bar/MilestoneProgressBarController';
import { QuestCenterTab } from '../common/quests/questCenterRecords';
import * as told from '../common/quests/questEvents';
import { IChallenges2DataProviderReader } from '../common/quests/questServices';
import { pointsText } from './DailyQuestCenterEntity';
import { questCenterBingePage, questCenterPrimePrize } from './QuestCenter.scene';
import { QuestCenterEntity } from './QuestCenterEntity';
import { QuestCenterPaymentButtonController } from './QuestCenterPaymentButtonController';
import { injectShortIcons, QuestCenterRewardsTooltipController } from './QuestCenterRewardsTooltipController';

/** The tooltips leave both rows of prizes in sight. */
const aboveBar = -86;
const belowShelf = 268;

class QuestCenterPrimePrizeUiControl extends ui(SceneUiControlBase, questCenterPrimePrize, { clicked: 'primeBtn' }) {}

/** A milestone with its regular prize above the bar, and below it the one that the pass adds. */
export class QuestCenterBingeMilestoneController extends MilestoneController {
  private readonly controllers = inject(IControllerFactory);
  private readonly primeIcons = injectShortIcons();
  private readonly tooltips = new Map<SkuRewards, Promise<QuestCenterRewardsTooltipController>>();
  private prime: QuestCenterPrimePrizeUiControl | undefined;
  private isCompleted = false;

  override setCompleted(isCompleted: boolean) {
    super.setCompleted(isCompleted);
    this.isCompleted = isCompleted;
  }
  async setPrimePrizeAsync(rewards: SkuRewards, isPassActive: boolean) {
    if (rewards.isEmpty) return;
    this.prime ??= await this.createPrimeAsync(rewards);
    if (!isPassActive) this.prime.primeStates_LOCKED();
    else if (this.isCompleted) this.prime.primeStates_CHECKED();
    else this.prime.primeStates_UNLOCKED();
  }

  protected override async onInitializeAsync() {
    await super.onInitializeAsync();
    this.view.nodes.milestoneBtn.clicked.add(this.showMilestoneRewardsTooltipAsync, this, 'Could not show the prizes');
  }
  showMilestoneRewardsTooltipAsync() {
    return this.showRewardsTooltipAsync(this.params.skuRewards, aboveBar);
  }
  private async createPrimeAsync(rewards: SkuRewards) {
    const place = { parent: this.view.rootNode, token: this.disposeToken };
    const prime = await this.controls.createAndInitializeAsync(QuestCenterPrimePrizeUiControl, place);
    prime.rootNode.transformModel.setPosition(-6, 136);
    prime.clicked.add(() => this.showRewardsTooltipAsync(rewards, belowShelf), this, 'Could not show the prizes');
    const { primeHolder } = prime.nodes;
    await this.primeIcons.buildIconsAsync(
      primeHolder,
      rewards,
      BenefitIconSize.Standard,
      undefined,
      undefined,
      2,
      this.disposeToken,
    );
    return prime;
  }
  private async showRewardsTooltipAsync(rewards: SkuRewards, y: number) {
    if (rewards.isEmpty) return;
    let tooltip = this.tooltips.get(rewards);
    if (!tooltip) this.tooltips.set(rewards, (tooltip = this.createTooltipAsync(rewards, y)));
    (await tooltip).show();
  }
  private async createTooltipAsync(rewards: SkuRewards, y: number) {
    // The bubble of the last milestones would leave the page if it stood in their middle.
    const x = -100 - 140 * Math.max(0, this.params.positionOffsetPercent - 0.5);
    const tooltip = await this.controllers
      .createEx(QuestCenterRewardsTooltipController, rewards, x, y)
      .withCanvas(this.view.rootNode)
      .buildAsync(this.disposeToken);
    this.addController(tooltip);
    return tooltip;
  }
}

export class QuestCenterBingeProgressBarController extends MilestoneProgressBarController<
  QuestCenterBingeMilestoneController,
  BingeBarProgressUiControl
> {
  readonly handle = handles(
    this,
    on(told.QuestCenterProgressReceivedEvent, this.showCurrentPointsAsync, 'Could not move the bar'),
    on(told.Challenges2BarRegeneratedEvent, this.renewAsync, 'Could not renew the bar'),
    on(told.Challenges2FinalMilestonePopupClosedEvent, this.renewAsync, 'Could not renew the bar'),
    on(GamePassUserStateUpdatedEvent, this.onPassChangedAsync, 'Could not show the pass'),
    on(GamePassUserStateExpiredEvent, this.onPassChangedAsync, 'Could not show the pass'),
  );
  protected override readonly dynamicSceneParameters = ['progressBar'];
  private readonly provider = inject(IChallenges2DataProviderReader);
  private readonly events = inject(IEventAggregator);
  private readonly features = inject(IFeaturesChecker);
  private readonly changing = this.owns(new LockWithCancellation());

  constructor() {
    super(QuestCenterBingeMilestoneController, BingeBarProgressUiControl);
  }

  protected async updateModelAsync() {
    const bar = this.provider.milestonesBarModel;
    const milestones = bar?.milestones.map(({ position, rewards }) => ({ target: position, skuRewards: rewards }));
    this.currentBarInfo = new MilestoneBarModel(bar?.balance, milestones, bar?.round);
  }
  protected override async onInitializeAsync() {
    await super.onInitializeAsync();
    const end = this.provider.milestonesBarModel?.expirationDate;
    if (end) this.uiControl.setWeeklyCountdown(end.getTime() - Date.now());
    await this.setPrimePrizesAsync();
  }
  protected override onRun() {
    this.owns(this.events.addListener(this));
    this.runAndForget(this.showCurrentPointsAsync(), 'Could not move the bar');
  }
  /** A newer round fills the bar, which stays full until its last milestone has been shown. */
  private async showCurrentPointsAsync() {
    using _ = await this.changing.lockAsync(this.disposeToken);
    const bar = this.provider.milestonesBarModel;
    if (bar) await this.updateMilestonesAsync(bar.round > this.round ? bar.target : bar.balance);
    await this.setPrimePrizesAsync();
  }
  async showMilestoneRewardsTooltipAsync(position: number) {
    await this.milestoneControllers[position - 1]?.showMilestoneRewardsTooltipAsync();
  }
  /** Ends when the bar shows the player's points. */
  async waitForAnimationAsync() {
    await this.showCurrentPointsAsync();
  }
  private async renewAsync() {
    using _ = await this.changing.lockAsync(this.disposeToken);
    await this.uiControl.setProgressAnimated(0, this.disposeToken);
    await this.updateModelAsync();
    await this.initializeInternalAsync();
    await this.setPrimePrizesAsync();
  }
  private async onPassChangedAsync({ gameType }: GamePassUserStateUpdatedEvent) {
    if (gameType !== GamePassGameType.Quest) return;
    using _ = await this.changing.lockAsync(this.disposeToken);
    await this.setPrimePrizesAsync();
  }
  private async setPrimePrizesAsync() {
    if (!this.features.isEnabled(FeatureType.Challenges2GamePass)) return;
    const isPassActive = await this.provider.isPrimePassActiveAsync();
    for (const [index, { primeRewards }] of this.provider.milestonesBarModel?.milestones.entries() ?? [])
      await this.milestoneControllers[index]?.setPrimePrizeAsync(primeRewards, isPassActive);
  }
}

export class QuestCenterBingePageUiControl extends ui(SceneUiControlBase, questCenterBingePage) {}

/** The bar of points with its two rows of prizes. */
export class BingeQuestCenterEntity extends QuestCenterEntity<QuestCenterBingePageUiControl> {
  readonly centerTabType = QuestCenterTab.Binge;
  override readonly handle = handles(
    this,
    on(told.QuestCenterProgressReceivedEvent, this.setProgressPoints),
    on(told.Challenges2BarRegeneratedEvent, this.setProgressPoints),
  );
  private readonly controllers = inject(IControllerFactory);
  private readonly features = inject(IFeaturesChecker);
  private bar: QuestCenterBingeProgressBarController | undefined;

  constructor() {
    super(QuestCenterBingePageUiControl);
  }
  get expirationDate() {
    return this.provider.milestonesBarModel?.expirationDate;
  }

  protected override async onInitializeAsync() {
    const { barHolder, paymentButtonHolder } = this.view.nodes;
    this.setProgressPoints();
    const bar = this.controllers.createEx(QuestCenterBingeProgressBarController).withCanvas(barHolder);
    this.addController((this.bar = await bar.withContext(this.screen).buildAsync(this.disposeToken)));
    if (!this.features.isEnabled(FeatureType.Challenges2GamePass)) return;
    const button = this.controllers.createEx(QuestCenterPaymentButtonController).withContext(this.screen);
    this.addController(await button.withCanvas(paymentButtonHolder).buildAsync(this.disposeToken));
  }
  async waitForBarAsync() {
    await this.bar?.waitForAnimationAsync();
  }
  async scrollIntroAndShowTooltipAsync(position: number) {
    await this.bar?.showMilestoneRewardsTooltipAsync(position);
  }
  private setProgressPoints() {
    const { balance = 0, milestones = [] } = this.provider.milestonesBarModel ?? {};
    this.view.nodes.pointsTxt.text = pointsText(
      balance,
      milestones.map(({ position }) => ({ target: position })),
    );
  }
}
