import { handles, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { IGameSession } from '#framework/services/session/IGameSession';
import { SceneUiControlBase } from '../../ui/controls/SceneUiControlBase';
import { ui } from '../../ui/controls/ui';
import { toTimeWithTotalDaysAndHoursString } from '../../ui/countdown/timeTexts';
import { ITouchTranslator } from '../../ui/screen/ITouchTranslator';
import { TooltipControllerBase } from '../../ui/tooltips/TooltipControllerBase';
import { ExperienceProgress } from './ExperienceProgress';
import { xpTooltip } from './XpBar.scene';
import { XpMultiplierTooltipInitEvent } from './xpBarEvents';

export class XpTooltipUiControl extends ui(SceneUiControlBase, xpTooltip) {}

/** Explains the XP bar: the way to the next level, and the multiplier. */
export class XpTooltipController extends TooltipControllerBase<XpTooltipUiControl> {
  readonly handle = handles(this, on(XpMultiplierTooltipInitEvent, this.toggleLevel));
  protected readonly autoCloseTime = 5000;
  private readonly events = inject(IEventAggregator);
  private readonly touchPanel = inject(ITouchTranslator).touchPanel;
  private readonly gameSession = inject(IGameSession);
  private readonly progress = inject(ExperienceProgress);
  private multiplier = 0;
  private multiplierEndTime = 0;
  /** A press hides the tooltip when it begins, and asks for it when it ends. */
  private wasShownAtPress = false;

  constructor() {
    super(XpTooltipUiControl);
  }

  setMultiplier(multiplier: number, endTime: number) {
    this.multiplier = multiplier;
    this.multiplierEndTime = endTime;
  }

  protected override get hideOnClick() {
    return true;
  }

  protected override async onInitializeAsync() {
    this.owns(this.events.addListener(this));
    this.owns(this.touchPanel.down.add(() => (this.wasShownAtPress = this.isShown), this));
  }

  protected tooltipShow() {
    this.tooltip.rootNode.postStateMachineEvent('Show');
  }

  protected tooltipHide() {
    this.tooltip.rootNode.postStateMachineEvent('Hide');
  }

  private toggleLevel({ displayRemainingTime }: XpMultiplierTooltipInitEvent) {
    if (this.wasShownAtPress) return this.hide();
    const { currentLevel, userLevel } = this.gameSession;
    const number = TypeExtensions.toCommaSeparatedString;
    const lines = [`${number(this.progress.needed - this.progress.earned)} XP to level ${number(currentLevel + 1)}`];
    if (userLevel.nextLevelReward > 0) lines.push(`Reward: ${number(userLevel.nextLevelReward)} coins`);
    if (displayRemainingTime) {
      const left = toTimeWithTotalDaysAndHoursString(Math.max(0, this.multiplierEndTime - Date.now()));
      lines.push(`x${this.multiplier} XP for ${left}`);
    }
    this.hide();
    this.tooltip.nodes.title.text = `Level ${number(currentLevel)}`;
    this.tooltip.nodes.message.text = lines.join('\n');
    this.show();
  }
}
