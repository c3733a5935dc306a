import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import type { ISoundPlayer } from '#engine/scene/actions/soundActions';
import type { ReelIcons } from '../../core/answers/iconMatrices';
import type { WinLine } from '../../core/answers/SpinResponse';
import { IconIndex } from '../../reels/data/cells';
import type { IReelEngine } from '../../reels/engine/IReelEngine';
import type { ILinesRenderer } from '../lines/ILinesRenderer';
import type { LineModel } from '../lines/LineModel';
import { AnimationLinesDataItem } from './animationData';
import { type BlinkConfig, WinLinesAction } from './blinkActions';
import { IconBatchSoundAction, SingleWinLineAction } from './singleLineActions';
import { iconAtPosition, payLinesOf, winningPositions, withSound } from './winCells';

/** The base of the win animations in which icons play. */
export abstract class BaseAnimWinLineAction extends WinLinesAction {
  // A machine may show each turn by actions of its own.
  protected readonly lineActionType: typeof SingleWinLineAction = SingleWinLineAction;
  protected readonly soundActionType: typeof IconBatchSoundAction = IconBatchSoundAction;

  constructor(
    engine: IReelEngine,
    protected readonly viewReels: ReelIcons,
    winLines: readonly WinLine[],
    lineModel: LineModel,
    lineRenderer: ILinesRenderer,
    config: BlinkConfig,
    protected readonly animation: string,
    winSound?: ISoundPlayer,
  ) {
    super(engine, winLines, lineModel, lineRenderer, config, winSound);
  }

  protected getDrawId(reel: number, line: number): number {
    return this.viewReels[reel]?.[line] ?? -1;
  }
  protected getIconInfo(position: number): IconIndex {
    const { reel, line } = iconAtPosition(this.viewReels, position, this.engine.reelConfig.reelCount);
    return new IconIndex(reel, line, this.getDrawId(reel, line));
  }
  protected getAllWinIcons(): IconIndex[] {
    return winningPositions(this.winLines).map((position) => this.getIconInfo(position));
  }
  /** The pay line and the icons of one win. */
  protected createAnimationItem(winLine: WinLine): AnimationLinesDataItem {
    const icons = winLine.iconsIndexes.map((position) => this.getIconInfo(position));
    return new AnimationLinesDataItem(payLinesOf([winLine], this.lineModel), icons);
  }
  protected createItemAction(
    item: AnimationLinesDataItem,
    blinkIterations = this.config.blinkIterations,
  ): AbstractAction {
    const { engine, winLines, lineModel, lineRenderer, animation } = this;
    const { blinkDuration, generalWinBlink, noWinDelay } = this.config;
    const config = { blinkDuration, blinkIterations, generalWinBlink, noWinDelay };
    return new this.lineActionType(engine, winLines, lineModel, lineRenderer, config, animation, item);
  }
  protected createSoundItemAction(
    item: AnimationLinesDataItem,
    excludedIcons: readonly number[],
    noSoundAction?: AbstractAction,
  ): AbstractAction {
    const { engine, winLines, lineModel, lineRenderer, config, animation } = this;
    // prettier-ignore
    return new this.soundActionType(engine, winLines, item, excludedIcons, noSoundAction, lineModel, lineRenderer, config, animation);
  }
  /** The whole win at once, with its icons. */
  protected override allLineBlinkAction(isGeneralBlink = true): AbstractAction {
    const item = new AnimationLinesDataItem(this.getColoringLines(), this.getAllWinIcons());
    return this.createItemAction(item, isGeneralBlink ? this.config.generalWinBlink : this.config.blinkIterations);
  }
}

/** Shows the whole win once, for spins that follow each other by themselves. */
export class WinLineAction extends BaseAnimWinLineAction {
  protected build(): AbstractAction {
    if (!this.winLines.length) return new DelayAction(this.config.noWinDelay);
    return withSound(this.winSound, this.allLineBlinkAction());
  }
}
