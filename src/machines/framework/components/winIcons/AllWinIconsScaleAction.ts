import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import { BaseWinScaleAction, type IconsWin } from '../../wins/icons/iconWinAnimations';
import { AnimationScaleDataItem } from '../../wins/presentation/animationData';
import { winningPositions } from '../../wins/presentation/winCells';

/** Lets the icons play for as long as a line would blink. */
export class WinIconsScaleAnimation extends BaseWinScaleAction {
  constructor(
    win: IconsWin,
    protected readonly batch: AnimationScaleDataItem,
    objectToScale?: AbstractNode,
  ) {
    super(win, objectToScale);
  }

  protected build() {
    return this.createScaleAction(this.batch);
  }
}

/** Shows each icon of the pay lines once, however many lines it wins on. */
export class AllWinIconsScaleAction extends BaseWinScaleAction {
  getAllWinIcons() {
    const positions = winningPositions(this.win.winLines.filter(({ lineIndex }) => lineIndex !== 0));
    return new AnimationScaleDataItem(positions.map((position) => this.getIconInfo(position)));
  }

  protected build(): AbstractAction {
    if (!this.win.winLines.length) return new EmptyIntervalAction();
    return new WinIconsScaleAnimation(this.win, this.getAllWinIcons(), this.objectToScale);
  }
}
