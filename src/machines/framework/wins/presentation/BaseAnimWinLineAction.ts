import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import type { WinLine } from '../../core/answers/SpinResponse';
import { IconIndex } from '../../reels/data/cells';
import { AnimationLinesDataItem } from './animationData';
import { WinLinesAction } from './blinkActions';
import { IconBatchSoundAction, SingleWinLineAction } from './singleLineActions';
import { iconAtPosition, payLinesOf, winningPositions, withSound } from './winCells';

/** The base of the win animations in which icons play. */
export abstract class BaseAnimWinLineAction extends WinLinesAction {
  // A machine may show each turn by actions of its own.
  protected readonly lineActionType: typeof SingleWinLineAction = SingleWinLineAction;
  protected readonly soundActionType: typeof IconBatchSoundAction = IconBatchSoundAction;

  protected getDrawId(reel: number, line: number): number {
    return this.win.viewReels[reel]?.[line] ?? -1;
  }

  protected getIconInfo(position: number): IconIndex {
    const { viewReels, engine } = this.win;
    const { reel, line } = iconAtPosition(viewReels, position, engine.reelConfig.reelCount);
    return new IconIndex(reel, line, this.getDrawId(reel, line));
  }

  protected getAllWinIcons(): IconIndex[] {
    return winningPositions(this.win.winLines).map((position) => this.getIconInfo(position));
  }

  /** The pay line and the icons of one win. */
  protected createAnimationItem(winLine: WinLine): AnimationLinesDataItem {
    const icons = winLine.iconsIndexes.map((position) => this.getIconInfo(position));
    return new AnimationLinesDataItem(payLinesOf([winLine], this.win.lineModel), icons);
  }

  protected createItemAction(
    item: AnimationLinesDataItem,
    blinkIterations = this.win.config.blinkIterations,
  ): AbstractAction {
    const { blinkDuration, generalWinBlink, noWinDelay } = this.win.config;
    const config = { blinkDuration, blinkIterations, generalWinBlink, noWinDelay };
    return new this.lineActionType({ ...this.win, config }, item);
  }

  protected createSoundItemAction(
    item: AnimationLinesDataItem,
    excludedIcons: readonly number[],
    noSoundAction?: AbstractAction,
  ): AbstractAction {
    return new this.soundActionType(this.win, item, excludedIcons, noSoundAction);
  }

  /** The whole win at once, with its icons. */
  protected override allLineBlinkAction(isGeneralBlink = true): AbstractAction {
    const { generalWinBlink, blinkIterations } = this.win.config;
    const item = new AnimationLinesDataItem(this.getColoringLines(), this.getAllWinIcons());
    return this.createItemAction(item, isGeneralBlink ? generalWinBlink : blinkIterations);
  }
}

/** Shows the whole win once, for spins that follow each other by themselves. */
export class WinLineAction extends BaseAnimWinLineAction {
  protected build(): AbstractAction {
    const { winLines, winSound, config } = this.win;
    return winLines.length ? withSound(winSound, this.allLineBlinkAction()) : new DelayAction(config.noWinDelay);
  }
}
