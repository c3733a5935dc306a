import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { TaskCompletionSource } from '#core/tasks/TaskCompletionSource';
import { guardAsync, withCancellation } from '#core/tasks/tasks';
import { GamePanelUiControl } from '../../common/barGames/panel/GamePanelUiControl';
import { xBlastItemAppear, xBlastProgressionPanel } from './XBlastPanel.scene';

const barTime = 1000;
const topmost = 2 ** 31 - 1;

export class XBlastItemAppearUiControl extends ui(SceneUiControlBase, xBlastItemAppear) {}

export class XBlastProgressionPanelUiControl extends ui(GamePanelUiControl, xBlastProgressionPanel) {
  /** Glitters whenever the bar moves. */
  itemAppear: XBlastItemAppearUiControl | undefined;
  private isAnimating = false;
  private isBoardAsked = false;

  override initializeComponents() {
    super.initializeComponents();
    this.nodes.goToBoardBtn.clicked.add(this.goToBoard, this);
  }

  override animateProgressAsync(target: number, token: CancellationToken) {
    return this.updateProgressAsync(target, false, token);
  }

  /** With `restart` the bar first fills to its end and empties. A failure is logged. */
  async updateProgressAsync(target: number, restart: boolean, token: CancellationToken) {
    if (token.isCancellationRequested) return;
    this.isAnimating = true;
    await guardAsync(this, 'Could not animate the bar', async () => {
      if (restart) {
        await this.increaseProgressAsync(this.bar.max, true, token);
        this.showBar(0);
      }
      if (target > this.bar.value) await this.increaseProgressAsync(target, !restart, token);
    });
    this.isAnimating = false;
    if (this.isBoardAsked) this.goToBoard();
  }

  /** While the bar moves, the board waits for its end. */
  protected override goToBoard() {
    this.isBoardAsked = this.isAnimating;
    if (!this.isAnimating) super.goToBoard();
  }

  async increaseProgressAsync(target: number, withItemCollect: boolean, token: CancellationToken) {
    this.nodes.itemCollect.drawOrder = topmost;
    this.itemAppear?.appearance_ProgressUpdated();
    this.nodes.progressSound.extractSound()?.play();
    if (withItemCollect) await this.collectItemAsync(token);
    await this.moveBarAsync(target, barTime, token);
  }

  private async collectItemAsync(token: CancellationToken) {
    const lightningReady = new TaskCompletionSource();
    using _ = this.nodes.itemCollect.addFilterOnlyOnce('lightningReady', () => lightningReady.trySetResult());
    this.itemCollect_Collect();
    try {
      await withCancellation(lightningReady.task, token);
      await this.itemProgression_Anim_Async(token);
    } finally {
      // Another panel may have come forward. From any other state, the next time would raise no event.
      this.itemCollect_Rest();
      this.itemProgression_Rest();
    }
  }
}
