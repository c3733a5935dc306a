import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { TaskCompletionSource } from '#core/tasks/TaskCompletionSource';
import { guardAsync, withCancellation } from '#core/tasks/tasks';
import { MathHelper } from '#engine/graphics/math/MathHelper';
import { Animator } from '#engine/scene/actions/Animator';
import { GameTimer } from '#engine/scene/timers/GameTimer';
import { formatComposite } from '#engine/text/numericPattern';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { BoardGameProgressStatus } from '#framework/enums/BoardGameProgressStatus';
import type { IProgressionPanelUiControl } from '../../common/barGames/BarAccumulationPanelBase';
import { xBlastItemAppear, xBlastProgressionPanel } from './XBlastPanel.scene';

const tooltipTime = 6000;
const barTime = 1000;
const topmost = 2 ** 31 - 1;

export class XBlastItemAppearUiControl extends ui(SceneUiControlBase, xBlastItemAppear) {}

export class XBlastProgressionPanelUiControl
  extends ui(SceneUiControlBase, xBlastProgressionPanel, {
    btnShowOfferClicked: 'extraPickBtn',
    btnTutorialClicked: 'infoBtn',
  })
  implements IProgressionPanelUiControl
{
  readonly btnGoToBoardClicked = new Signal();
  isDisabledMode = false;
  /** Glitters whenever the bar moves. */
  itemAppear: XBlastItemAppearUiControl | undefined;
  private readonly patterns = { progress: this.nodes.progressText.text, bet: this.nodes.betText.text };
  private readonly tooltipTimer = this.owns(GameTimer.fromMode(tooltipTime, this.framePulse));
  private readonly animator = this.owns(new Animator(this.framePulse));
  private status = BoardGameProgressStatus.Unknown;
  private isAnimating = false;

  override initializeComponents() {
    const { goToBoardBtn, goPlayBtn, tapToPlayBtn } = this.nodes;
    const goToBoard = () => this.btnGoToBoardClicked.emit();
    goToBoardBtn.clicked.add(() => !this.isAnimating && goToBoard(), this);
    goPlayBtn.clicked.add(goToBoard, this);
    tapToPlayBtn.clicked.add(goToBoard, this);
    this.tooltipTimer.elapsed.add(this.showStatus, this);
  }
  get progressBarMaxValue() {
    return this.bar.max;
  }

  updatePanel(picks: number, progress: number, status: BoardGameProgressStatus) {
    this.nodes.picksText.text = String(picks);
    this.setProgress(progress, status);
  }
  setProgress(value: number, status: BoardGameProgressStatus) {
    this.status = status;
    this.bar.value = status === BoardGameProgressStatus.Completed ? this.bar.max : value;
    this.showStatus();
  }
  setDisabledPanelMode(minBet: number) {
    this.isDisabledMode = true;
    this.nodes.betText.text = formatComposite(this.patterns.bet, TypeExtensions.toCommaSeparatedString(minBet));
    this.showStatus();
  }
  setEnabledPanelMode() {
    this.isDisabledMode = false;
    this.showStatus();
  }
  showInfoTooltip() {
    if (this.isDisabledMode) return this.tooltips_Bet();
    this.tooltips_Info();
    this.tooltipTimer.start();
  }

  animateProgressAsync(target: number, token: CancellationToken) {
    return this.updateProgressAsync(target, false, token);
  }
  /** With `restart` the bar first fills to its end and empties. A failure is logged. */
  async updateProgressAsync(target: number, restart: boolean, token: CancellationToken) {
    if (token.isCancellationRequested) return;
    this.isAnimating = true;
    await guardAsync(this, 'Could not animate the bar', async () => {
      if (restart) {
        await this.increaseProgressAsync(this.bar.max, true, token);
        this.bar.value = 0;
      }
      if (target > this.bar.value) await this.increaseProgressAsync(target, !restart, token);
    });
    this.isAnimating = false;
  }
  async increaseProgressAsync(target: number, withItemCollect: boolean, token: CancellationToken) {
    const { bar, nodes } = this;
    nodes.itemCollect.drawOrder = topmost;
    this.itemAppear?.appearance_ProgressUpdated();
    nodes.progressSound.extractSound()?.play();
    if (withItemCollect) await this.collectItemAsync(token);
    await this.animator.interpolateAsync(
      barTime,
      bar.value,
      target,
      (value) => (bar.value = value),
      MathHelper.linearInterpolation,
      token,
    );
  }

  private get bar() {
    return this.nodes.progressBar.numeric;
  }
  private async collectItemAsync(token: CancellationToken) {
    const lightningReady = new TaskCompletionSource();
    using _ = this.nodes.itemCollect.addFilterOnlyOnce('lightningReady', () => lightningReady.trySetResult());
    this.itemCollect_Collect();
    await withCancellation(lightningReady.task, token);
    await this.itemProgression_Anim_Async(token);
    this.itemCollect_Rest();
    this.itemProgression_Rest();
  }
  private showStatus() {
    const { gameProgress, tapHint, tooltips, progressText } = this.nodes;
    const isFull = this.status === BoardGameProgressStatus.Completed;
    progressText.text = formatComposite(this.patterns.progress, Math.round(100 * this.bar.value));
    gameProgress.postStateMachineEvent(isFull ? 'FullBar' : this.isDisabledMode ? 'LowBet' : 'Active');
    tapHint.postStateMachineEvent(isFull ? 'Show' : 'Hide');
    if (!this.tooltipTimer.isRunning)
      tooltips.postStateMachineEvent(isFull ? 'Continue' : this.isDisabledMode ? 'Bet' : 'Progress');
  }
}
