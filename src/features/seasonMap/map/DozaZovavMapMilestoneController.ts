import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { UiController } from '#app/ui/controllers/UiController';
import { ViewController } from '#app/ui/controllers/ViewController';
import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { LayoutElementUiControl } from '#app/ui/controls/LayoutElementUiControl';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { toTimeWithTotalDaysAndHoursString } from '#app/ui/countdown/timeTexts';
import { TooltipControllerBase } from '#app/ui/tooltips/TooltipControllerBase';
import { inject } from '#core/di/inject';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { DozaZovavMilestoneType } from '#framework/api/seasonMap/seasonMapRecords';
import { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import { CountdownWrapper } from '#framework/util/CountdownWrapper';
import { injectIconBuilder, IPlainIconFactory } from '../../common/rewards/icons/iconKinds';
import { DozaZovavExceptionHandler } from '../data/DozaZovavExceptionHandler';
import {
  dozaZovavMilestone,
  dozaZovavMilestoneTooltip,
  dozaZovavTreasurePearlItem,
  dozaZovavTreasurePearlItemNoReward,
} from './DozaZovavMap.scene';

const { MixedMapMilestone, TreasurePearlMapMilestone } = DozaZovavMilestoneType;

/** One milestone of the map. */
export class DozaZovavMapMilestoneParams {
  constructor(
    readonly nextLevel = 0,
    readonly rewards?: SkuRewards,
    /** The way along the track. */
    readonly offsetX = 0,
    readonly milestoneType = DozaZovavMilestoneType.ToasterMilestone,
    readonly timeLeft?: Date,
    readonly state: 'Ahead' | 'Next' | 'Reached' = 'Ahead',
  ) {}
}
export class DozaZovavTreasurePearlMilestoneParams {
  constructor(
    readonly holder: ContainerNode,
    readonly timeLeft: Date | undefined,
    readonly milestoneType = DozaZovavMilestoneType.ToasterMilestone,
    readonly rewards?: SkuRewards,
  ) {}
}

export class DozaZovavMapMilestoneUiControl extends ui(SceneUiControlBase, dozaZovavMilestone, {
  tooltipClicked: 'tooltipBtn',
}) {}

export class DozaZovavMilestoneTooltipUiControl extends ui(SceneUiControlBase, dozaZovavMilestoneTooltip) {}
class DozaZovavMilestoneTooltipController extends TooltipControllerBase<DozaZovavMilestoneTooltipUiControl> {
  autoCloseTime: number | undefined = 3000;

  constructor(private readonly text: string) {
    super(DozaZovavMilestoneTooltipUiControl);
  }

  protected override get hideOnClick() {
    return this.autoCloseTime !== undefined;
  }

  protected override async onInitializeAsync() {
    this.tooltip.nodes.aboutText.text = this.text;
  }

  protected tooltipShow() {
    this.tooltip.tooltipStates_Show();
  }

  protected tooltipHide() {
    this.tooltip.tooltipStates_Hide();
  }
}

export class DozaZovavTreasurePearlItemUiControl extends ui(LayoutElementUiControl, dozaZovavTreasurePearlItem) {}
export class DozaZovavTreasurePearlItemNoRewardUiControl extends ui(
  LayoutElementUiControl,
  dozaZovavTreasurePearlItemNoReward,
) {}

/** Marks the goal of the level rush, with the time that is left for it. */
class DozaZovavTreasurePearlMilestoneController extends UiController {
  private readonly controls = inject(IUiControlFactory);
  private readonly iconBuilder = injectIconBuilder(IPlainIconFactory);
  private readonly countdown = this.owns(new CountdownWrapper());

  constructor(private readonly parameters: DozaZovavTreasurePearlMilestoneParams) {
    super();
  }

  protected override async onInitializeAsync() {
    const { holder, milestoneType, timeLeft, rewards } = this.parameters;
    const place = { parent: holder, token: this.disposeToken };
    const hasReward = milestoneType === MixedMapMilestone && !!rewards;
    const pearl = this.owns(
      hasReward
        ? await this.controls.createAndInitializeAsync(DozaZovavTreasurePearlItemUiControl, place)
        : await this.controls.createAndInitializeAsync(DozaZovavTreasurePearlItemNoRewardUiControl, place),
    );
    const { Small } = BenefitIconSize;
    if (pearl instanceof DozaZovavTreasurePearlItemUiControl) {
      await this.iconBuilder.buildIconsAsync(pearl.nodes.iconHolder, rewards!, {
        size: Small,
        maxCount: 1,
        token: this.disposeToken,
      });
    }
    const tell = (left: number) => (pearl.nodes.timeText.text = toTimeWithTotalDaysAndHoursString(left));
    if (timeLeft) this.countdown.initialize(tell, timeLeft, () => pearl.dispose());
  }
}

/** A prize on the way. A press tells how to win it. */
export class DozaZovavMapMilestoneController extends ViewController<DozaZovavMapMilestoneUiControl> {
  private readonly iconBuilder = injectIconBuilder(IPlainIconFactory);
  private readonly controllerFactory = inject(IControllerFactory);
  private readonly tooltipLock = this.owns(new LockWithCancellation());
  private tooltipController: DozaZovavMilestoneTooltipController | undefined;

  constructor(private readonly parameters: DozaZovavMapMilestoneParams) {
    super({ view: DozaZovavMapMilestoneUiControl, errors: DozaZovavExceptionHandler });
  }

  get offsetX() {
    return this.parameters.offsetX;
  }

  private get isPearl() {
    return [MixedMapMilestone, TreasurePearlMapMilestone].includes(this.parameters.milestoneType);
  }

  protected override async onInitializeAsync() {
    const { view, parameters } = this;
    const { rewards, nextLevel, state } = parameters;
    view.nodes.levelText.text = `Level ${TypeExtensions.toCommaSeparatedString(nextLevel)}`;
    view.nodes.milestoneStates.postStateMachineEvent(state);
    view.tooltipClicked.add(() => this.showMilestoneTooltipAsync(), this, 'Could not tell of a milestone');
    if (this.isPearl && state !== 'Reached') await this.addTreasurePearlMilestoneControllerAsync();
    else if (rewards && state !== 'Reached') await this.showRewardsAsync(rewards);
  }

  async addTreasurePearlMilestoneControllerAsync() {
    const { milestoneHolder } = this.view.nodes;
    const { timeLeft, milestoneType, rewards } = this.parameters;
    const parameters = new DozaZovavTreasurePearlMilestoneParams(milestoneHolder, timeLeft, milestoneType, rewards);
    const builder = this.controllerFactory.createEx(DozaZovavTreasurePearlMilestoneController, parameters);
    this.addController(await builder.buildAsync(this.disposeToken));
  }

  async showMilestoneTooltipAsync(autoClose = true) {
    using _ = this.tooltipLock.firstOnly();
    this.tooltipController ??= await this.createTooltipAsync();
    this.tooltipController.hide();
    this.tooltipController.autoCloseTime = autoClose ? 3000 : undefined;
    this.tooltipController.show();
  }

  hideTooltip() {
    this.tooltipController?.hide();
  }

  private async createTooltipAsync() {
    const { nextLevel, state, milestoneType } = this.parameters;
    const level = `level ${TypeExtensions.toCommaSeparatedString(nextLevel)}`;
    const prize = milestoneType === TreasurePearlMapMilestone ? 'to finish the level rush!' : 'to win this prize!';
    const text = state === 'Reached' ? `You have reached ${level}` : `Reach ${level} ${prize}`;
    const builder = this.controllerFactory.createEx(DozaZovavMilestoneTooltipController, text);
    const tooltip = await builder.withCanvas(this.view.nodes.tooltipHolder).buildAsync(this.disposeToken);
    this.addController(tooltip);
    return tooltip;
  }

  private async showRewardsAsync(rewards: SkuRewards) {
    const { rewardsHolder } = this.view.nodes;
    const { Small } = BenefitIconSize;
    await this.iconBuilder.buildIconsAsync(rewardsHolder, rewards, {
      size: Small,
      maxCount: 2,
      token: this.disposeToken,
    });
  }
}
