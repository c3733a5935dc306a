import { handles, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { PromotionType } from '#framework/enums/PromotionType';
import { IPromotionManager } from '#framework/services/promotions/PromotionManager';
import { IGameSession } from '#framework/services/session/IGameSession';
import { SceneUiControlBase } from '../../ui/controls/SceneUiControlBase';
import { ui } from '../../ui/controls/ui';
import { toTimeWithTotalDaysAndHoursString } from '../../ui/countdown/timeTexts';
import { ITouchTranslator } from '../../ui/screen/ITouchTranslator';
import { TooltipControllerBase } from '../../ui/tooltips/TooltipControllerBase';
import { PromotionsConstants, PromotionsGroupState } from '../promotions/PromotionsGroupState';
import { ExperienceProgress } from './ExperienceProgress';
import { xpTooltip } from './XpBar.scene';
import { PromotionGroupTooltipEvent, XpMultiplierTooltipInitEvent } from './xpBarEvents';

export class XpTooltipUiControl extends ui(SceneUiControlBase, xpTooltip) {}

/** Explains the XP bar: the way to the next level, the multiplier, a promotion. */
export class XpTooltipController extends TooltipControllerBase<XpTooltipUiControl> {
  readonly handle = handles(
    this,
    on(XpMultiplierTooltipInitEvent, this.toggleLevel),
    on(PromotionGroupTooltipEvent, this.showPromotion),
  );
  protected readonly autoCloseTime = 5000;
  private readonly events = inject(IEventAggregator);
  private readonly touchPanel = inject(ITouchTranslator).touchPanel;
  private readonly gameSession = inject(IGameSession);
  private readonly progress = inject(ExperienceProgress);
  private readonly promotions = inject(IPromotionManager);
  private multiplier = 0;
  private multiplierEndTime = 0;
  private usesTouchHook = true;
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
    return this.usesTouchHook;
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
      lines.push(`${this.multiplier}× XP for ${left}`);
    }
    this.tell(`Level ${number(currentLevel)}`, lines.join('\n'), true);
  }
  private showPromotion({ state, isUseTouchHook }: PromotionGroupTooltipEvent) {
    if (state === PromotionsGroupState[PromotionsGroupState.MaxBetRush]) {
      return this.tell('Max bet rush', 'Spins at the maximum bet\ngive double XP.', isUseTouchHook);
    }
    const step = this.promotions.getPromotionData(PromotionType.LevelUpBoom);
    this.tell('Level-up boom', `A larger reward at\n${boomLevels(step)}.`, isUseTouchHook);
  }
  private tell(title: string, message: string, usesTouchHook: boolean) {
    this.hide();
    this.usesTouchHook = usesTouchHook;
    this.tooltip.nodes.title.text = title;
    this.tooltip.nodes.message.text = message;
    this.show();
  }
}

function boomLevels(step: number): string {
  if (step === PromotionsConstants.ODD_LEVEL_BOOM_PROMOTION_VALUE) return 'every odd level';
  if (step === PromotionsConstants.EVEN_LEVEL_BOOM_PROMOTION_VALUE) return 'every even level';
  return `every ${step}${step === 3 ? 'rd' : 'th'} level`;
}
