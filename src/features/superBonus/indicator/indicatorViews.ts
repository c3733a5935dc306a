import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { toTimeWithTotalDaysAndHoursString } from '#app/ui/countdown/timeTexts';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { SuperBonusTutorialType } from '../superBonusModels';
import { wheelCounter, wheelIcon } from './Indicator.scene';

export class SuperBonusWheelIconUiControl extends ui(SceneUiControlBase, wheelIcon, { clicked: 'wheelBtn' }) {
  private readonly pattern = this.nodes.tooltipText.text;
  private readonly countingPattern = this.nodes.countingText.text;

  showTooltip(minBet: number) {
    this.nodes.tooltipText.text = this.pattern.replace('{0}', TypeExtensions.toCommaSeparatedString(minBet));
    this.tooltipStates_Show();
  }

  setSpinsLeft(count: number) {
    this.nodes.countingText.text =
      count === 1 ? 'One more spin to\nthe next Super Bonus' : this.countingPattern.replace('{0}', String(count));
  }

  showTutorial(type: SuperBonusTutorialType) {
    if (type === SuperBonusTutorialType.SuperBonusVezavCooldownTutorial) this.tooltipStates_Cooldown();
    else if (type === SuperBonusTutorialType.SuperBonusVezavCountingTutorial) this.tooltipStates_Counting();
    else this.tooltipStates_Ready();
  }
}

export class SuperBonusWheelCounterUiControl extends ui(SceneUiControlBase, wheelCounter) {
  private readonly readyText = this.nodes.counterText.text;

  setCount(current: number, target: number) {
    this.nodes.counterText.text = current < target ? `${current}/${target}` : this.readyText;
  }

  setTime(left: number) {
    this.nodes.counterText.text = toTimeWithTotalDaysAndHoursString(left);
  }
}
