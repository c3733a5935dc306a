import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { AutoCloseTooltipController } from '#app/ui/tooltips/AutoCloseTooltipController';
import { formatComposite } from '#engine/text/numericPattern';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import {
  tournamentsScoreTooltip,
  tournamentsThresholdTooltip,
  tournamentsTimeIsOverTooltip,
} from './TournamentsIcon.scene';

class ScoreTooltipUiControl extends ui(SceneUiControlBase, tournamentsScoreTooltip, { openClicked: 'openBtn' }) {}
class ThresholdTooltipUiControl extends ui(SceneUiControlBase, tournamentsThresholdTooltip) {
  readonly pattern = this.nodes.goalText.text;
}
class TimeIsOverTooltipUiControl extends ui(SceneUiControlBase, tournamentsTimeIsOverTooltip) {}

/** Tells a gain. A press on it counts as one on the icon. */
export class TournamentsUserScoreTooltipController extends AutoCloseTooltipController<ScoreTooltipUiControl> {
  protected override readonly autoCloseTime = 1500;

  constructor() {
    super(ScoreTooltipUiControl);
  }

  get onTooltipClicked() {
    return this.tooltip.openClicked;
  }

  setGain(gain: number) {
    this.tooltip.nodes.gainText.text = `+${TypeExtensions.toCommaSeparatedString(gain)}`;
  }
}
/** Tells a gain to a player who has yet to reach the leaderboard. */
export class TournamentsThresholdTooltipController extends AutoCloseTooltipController<ThresholdTooltipUiControl> {
  protected override readonly autoCloseTime = 1500;

  constructor() {
    super(ThresholdTooltipUiControl);
  }

  setGain(gain: number, missing: number) {
    this.tooltip.nodes.goalText.text = formatComposite(this.tooltip.pattern, gain, missing);
  }
}
export class TournamentsTimeIsOverTooltipController extends AutoCloseTooltipController<TimeIsOverTooltipUiControl> {
  constructor() {
    super(TimeIsOverTooltipUiControl);
  }
}
