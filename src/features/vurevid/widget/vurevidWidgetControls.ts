import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { timeTexts } from '#app/ui/countdown/timeTexts';
import { HOUR } from '#core/dates';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { formatComposite } from '#engine/text/numericPattern';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { WidgetUiControlBase } from '../../common/sidebar/WidgetUiControlBase';
import { VurevidUiConverter } from '../data/VurevidUiConverter';
import {
  vurevid2Toaster,
  vurevid2WidgetContent,
  vurevidJointToaster,
  vurevidJointWidget,
  vurevidWidget,
  vurevidWidgetContent,
} from './VurevidWidget.scene';

export class VurevidWidgetUiControl extends ui(WidgetUiControlBase, vurevidWidget) {}
export class VurevidJointWidgetUiControl extends ui(VurevidWidgetUiControl, vurevidJointWidget) {}

/** What the widget of the first generation shows: the badge, how far the team is, and the time that is left. */
export class VurevidWidgetContentUiControl extends ui(SceneUiControlBase, vurevidWidgetContent) {
  private readonly progressPattern = this.nodes.progressText.text;

  get badgeHolder() {
    return this.nodes.badgeHolder;
  }

  /** The time shows in the last hour only. */
  setTimeLeft(left: number) {
    if (left < HOUR) this.writeTime(left);
    else this.timerStates_Hide();
  }

  updateProgressBar(value: number, target: number) {
    this.nodes.bar.numeric.value = target ? value / target : 0;
    this.nodes.progressText.text = formatComposite(this.progressPattern, value, target);
  }

  setRankForWidget(rank: number) {
    this.nodes.rankText.text = rank > 0 ? VurevidUiConverter.intToOrdinal(rank) : '-';
  }

  /** Plays what the player has gained. */
  async showScoreupdateAnimationAsync(amount: number, token: CancellationToken) {
    this.nodes.valueSKU.text = `+${TypeExtensions.toCommaSeparatedString(amount)}`;
    await this.animSKU_Show_Async(token);
    await this.animSKU_Outro_Async(token);
  }

  protected writeTime(left: number) {
    this.timerStates_Show();
    const { hours, minutes, seconds } = timeTexts(left, {});
    const { hoursText, minutesText, secondsText } = this.nodes;
    hoursText.text = hours;
    minutesText.text = minutes;
    secondsText.text = seconds;
  }
}
export class Vurevid2WidgetContentUiControl extends ui(VurevidWidgetContentUiControl, vurevid2WidgetContent) {
  /** The hours run on beyond a day. */
  override setTimeLeft(left: number) {
    this.writeTime(left);
  }
}

const clicks = { onBtnGetClicked: 'getBtn', openClicked: 'openBtn' } as const;
export class VurevidJointWidgetToasterUiControl extends ui(SceneUiControlBase, vurevidJointToaster, clicks) {}
export class Vurevid2ToasterUiControl extends ui(VurevidJointWidgetToasterUiControl, vurevid2Toaster) {}
