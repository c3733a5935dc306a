import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { MathHelper } from '#engine/graphics/math/MathHelper';
import { Animator } from '#engine/scene/actions/Animator';
import { formatComposite } from '#engine/text/numericPattern';
import { BoardGameProgressStatus } from '#framework/enums/BoardGameProgressStatus';
import { WidgetUiControlBase } from '../WidgetUiControlBase';
import { gamesWidget, progressWidgetToaster, widgetProgressBar } from './GamesWidget.scene';

export class GamesWidgetUiControl extends ui(WidgetUiControlBase, gamesWidget) {
  readonly progressBarContainer = this.nodes.progressBarContainer;
  readonly specialPrizesContainer = this.nodes.specialPrizesContainer;

  showBigWidgetAnimationAsync(token: CancellationToken) {
    return this.reaction_Big_Async(token);
  }

  showSmallWidgetAnimationAsync(token: CancellationToken) {
    return this.reaction_Small_Async(token);
  }

  setAvailableState() {
    this.gameStates_Available();
  }

  setPlayState() {
    this.gameStates_Play();
  }
}

export class WidgetProgressBarUiControl extends ui(SceneUiControlBase, widgetProgressBar) {
  private readonly countPattern = this.nodes.countText.text;
  private readonly animator = this.owns(new Animator(this.framePulse));

  countProgressBar() {
    this.nodes.countText.visible = true;
  }

  emptyProgressBar() {
    this.nodes.countText.visible = false;
  }

  updateCount(current: number, total: number) {
    this.nodes.countText.text = formatComposite(this.countPattern, current, total);
  }

  setProgress(fraction: number, status = BoardGameProgressStatus.Unknown) {
    this.nodes.bar.numeric.value = status === BoardGameProgressStatus.Completed ? 1 : fraction;
  }

  setProgressAnimated(fraction: number, token: CancellationToken) {
    const from = this.nodes.bar.numeric.value;
    return this.animator.interpolateAsync(
      500,
      from,
      fraction,
      (value) => this.setProgress(value),
      MathHelper.linearInterpolation,
      token,
    );
  }

  showProgressBar() {
    this.barStates_Show();
  }
}

export class ProgressWidgetToasterUiControl extends ui(SceneUiControlBase, progressWidgetToaster, {
  playClicked: 'playBtn',
}) {}
