import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { Random } from '#core/Random';
import { runAndForget } from '#core/tasks/tasks';
import { Animator } from '#engine/scene/actions/Animator';
import { awmIcons, awmReel, awmReelLayout, awmSymbolCount } from './AlwaysWin.scene';

const { cell, iconCount, shownCount } = awmReelLayout;
const loopLength = (iconCount - shownCount) * cell;
const middle = 1;
const random = new Random();

/** The icons that fill one reel. Its last ones repeat the first, so that the reel turns without a seam. */
export class AwmIconsUiControl extends ui(SceneUiControlBase, awmIcons) {
  fill(golden: boolean) {
    const first = golden ? awmSymbolCount : 0;
    const frames = this.nodes.icons.map(() => first + random.next(awmSymbolCount));
    for (const [index, icon] of this.nodes.icons.entries()) {
      icon.spriteRenderer.frame = frames[index % (iconCount - shownCount)]!;
    }
  }
}
type Icon = AwmIconsUiControl['nodes']['icons'][number];

export class AwmReelUiControl extends ui(SceneUiControlBase, awmReel) {
  private readonly animator = this.owns(new Animator(this.framePulse));
  private icons: readonly Icon[] = [];
  private turning: Promise<void> | undefined;
  private isStopping = false;

  override initializeComponents() {
    for (const [index, { transformModel }] of this.nodes.iconHolders.entries()) {
      transformModel.setPosition(0, index * cell);
    }
  }

  takeIcons(icons: readonly Icon[]) {
    this.icons = icons;
    for (const [index, holder] of this.nodes.iconHolders.entries()) {
      holder.removeAllChildren();
      holder.addChild(icons[index]!);
    }
  }

  /** Puts the symbol where the reel comes to rest. */
  setWinIcon(symbol: number) {
    for (const index of [middle, middle + iconCount - shownCount]) this.icons[index]!.spriteRenderer.frame = symbol;
  }

  start(turnDuration: number) {
    this.isStopping = false;
    if (this.turning) return;
    this.turning = this.turnAsync(turnDuration);
    // Nobody waits for a reel that turns while its machine closes.
    runAndForget(this.turning, this, 'Could not turn a reel');
  }

  /** The reel ends its turn first. */
  async stopAsync() {
    this.isStopping = true;
    await this.turning;
  }

  private async turnAsync(duration: number) {
    const place = (y: number) => this.nodes.strip.transformModel.setPosition(0, y);
    try {
      while (!this.isStopping) await this.animator.linearInterpolationAsync(duration, -loopLength, 0, place);
    } finally {
      this.turning = undefined;
    }
  }
}
