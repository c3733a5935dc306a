import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { guardAsync, whenAll, withCancellation } from '#core/tasks/tasks';
import { Animator } from '#engine/scene/actions/Animator';
import { GameTimer } from '#engine/scene/timers/GameTimer';
import { formatComposite } from '#engine/text/numericPattern';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { PalaceConstants } from '../data/palaceConstants';
import type { PalaceProgressModel } from '../data/palaceModels';
import { IPalaceService } from '../data/PalaceService';
import { palaceChapterProgressBar } from './PalaceParts.scene';
import { palacePart } from './PalaceScreenPart';

/** The bar of the chapter that is being built. */
export class PalaceChapterProgressBarUiControl extends ui(SceneUiControlBase, palaceChapterProgressBar) {
  private readonly pattern = this.nodes.progressText.text;
  private readonly animator = this.owns(new Animator(this.framePulse));

  private get maximum() {
    return Math.trunc(this.nodes.chapterProgress.numeric.max);
  }

  setProgress(value: number, target: number) {
    const { numeric } = this.nodes.chapterProgress;
    numeric.max = Math.max(1, target);
    numeric.value = value;
    this.setChapterProgressText(value);
  }

  setPrize(coins: number | undefined) {
    this.nodes.prizeText.text = coins === undefined ? '' : TypeExtensions.toShortenedString(coins);
  }

  async updateProgressAnimated(value: number, isLong: boolean, token: CancellationToken) {
    const bar = this.animateBarAsync(value, token);
    const lightning = isLong ? this.lightningAnimLong_SHOW_Async(token) : this.lightningAnim_SHOW_Async(token);
    this.setChapterProgressText(value);
    try {
      await whenAll([bar, lightning]);
    } finally {
      if (isLong && !this.isDisposed) this.lightningAnimLong_Hide();
      else if (!this.isDisposed) this.lightningAnim_Hide();
    }
  }

  updateProgressBarOnChapterCompletion(token: CancellationToken) {
    return this.animateBarAsync(0, token);
  }

  async setChapterProgressTextIteratively(token: CancellationToken) {
    const { maximum } = this;
    const step = Math.trunc(PalaceConstants.TOP_PANEL_PROGRESS_BAR_TEXT_CHANGE_DURATION / Math.max(1, maximum));
    for (let value = maximum; value >= 0; value--) {
      this.setChapterProgressText(value);
      await GameTimer.wait(step, this.framePulse, token);
    }
  }

  private setChapterProgressText(value: number) {
    this.nodes.progressText.text = formatComposite(this.pattern, value, this.maximum);
  }

  private async animateBarAsync(value: number, token: CancellationToken) {
    const { numeric } = this.nodes.chapterProgress;
    const duration = PalaceConstants.TOP_PANEL_PROGRESS_BAR_UPDATE_DURATION;
    const show = (shown: number) => (numeric.value = shown);
    await withCancellation(this.animator.linearInterpolationAsync(duration, numeric.value, value, show), token);
  }
}

/** Tells how much of the chapter is built, and what it pays. */
export class PalaceTopPanelController extends palacePart({ view: PalaceChapterProgressBarUiControl }) {
  private readonly palaceService = inject(IPalaceService);

  protected override async onInitializeAsync() {
    await this.showChapterAsync();
  }

  /** Shows the chapter that has begun. */
  async showChapterAsync() {
    const { currentProgress, targetProgress } = await this.palaceService.getActualProgress();
    this.view.setProgress(currentProgress, targetProgress);
    const prizes = await guardAsync(this.log, 'Could not read the prize of the chapter', () =>
      this.palaceService.getChaptersCoinRewards(),
    );
    this.view.setPrize(prizes?.currentChapterReward);
  }

  async showProgressAsync({ currentProgress, targetProgress }: PalaceProgressModel) {
    await this.view.updateProgressAnimated(currentProgress, currentProgress >= targetProgress, this.disposeToken);
  }

  async emptyBarAsync() {
    const { view, disposeToken: token } = this;
    await whenAll([view.updateProgressBarOnChapterCompletion(token), view.setChapterProgressTextIteratively(token)]);
  }
}
