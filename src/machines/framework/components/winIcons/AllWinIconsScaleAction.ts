import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import type { ISoundPlayer } from '#engine/scene/actions/soundActions';
import type { WinLine } from '../../core/answers/SpinResponse';
import type { IReelEngine } from '../../reels/engine/IReelEngine';
import { BaseWinScaleAction } from '../../wins/icons/iconWinAnimations';
import { AnimationScaleDataItem } from '../../wins/presentation/animationData';
import type { BlinkConfig } from '../../wins/presentation/blinkActions';
import { winningPositions } from '../../wins/presentation/winCells';
import { SlotSceneConstants } from '../../wins/spins/SlotSceneConstants';

/** Lets the icons play for as long as a line would blink. */
export class WinIconsScaleAnimation extends BaseWinScaleAction {
  constructor(
    engine: IReelEngine,
    winLines: readonly WinLine[],
    config: BlinkConfig,
    protected readonly animationName: string,
    protected readonly batch: AnimationScaleDataItem,
    objectToScale?: AbstractNode,
    winSound?: ISoundPlayer,
  ) {
    super(engine, winLines, [], config, winSound, objectToScale);
  }

  protected build() {
    return this.createScaleAction(this.animationName, this.batch);
  }
}

/** Shows each icon of the pay lines once, however many lines it wins on. */
export class AllWinIconsScaleAction extends BaseWinScaleAction {
  getAllWinIcons() {
    const positions = winningPositions(this.winLines.filter(({ lineIndex }) => lineIndex !== 0));
    return new AnimationScaleDataItem(positions.map((position) => this.getIconInfo(position)));
  }

  protected build(): AbstractAction {
    const { engine, winLines, config, objectToScale, winSound } = this;
    if (!winLines.length) return new EmptyIntervalAction();
    const name = SlotSceneConstants.REPEATED_ANIM_NAME;
    return new WinIconsScaleAnimation(engine, winLines, config, name, this.getAllWinIcons(), objectToScale, winSound);
  }
}
