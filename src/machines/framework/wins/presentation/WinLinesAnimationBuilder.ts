import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import type { ISoundPlayer } from '#engine/scene/actions/soundActions';
import type { ReelIcons } from '../../core/answers/iconMatrices';
import type { WinLine } from '../../core/answers/SpinResponse';
import type { IReelEngine } from '../../reels/engine/IReelEngine';
import type { ILinesRenderer } from '../lines/ILinesRenderer';
import type { LineModel } from '../lines/LineModel';
import type { AnimationLinesDataItem } from './animationData';
import { BaseAnimWinLineAction } from './BaseAnimWinLineAction';
import type { BlinkConfig } from './blinkActions';
import { withSound } from './winCells';

/** The win of a regular spin: all lines together with the win sound, then each line in turn. */
export class WinLinesAnimationBuilder extends BaseAnimWinLineAction {
  constructor(
    engine: IReelEngine,
    viewReels: ReelIcons,
    winLines: readonly WinLine[],
    lineModel: LineModel,
    lineRenderer: ILinesRenderer,
    config: BlinkConfig,
    animation: string,
    protected readonly wildIndexes: readonly number[],
    protected readonly bonusIndexes: readonly number[],
    protected readonly scatterIndexes: readonly number[],
    winSound?: ISoundPlayer,
  ) {
    super(engine, viewReels, winLines, lineModel, lineRenderer, config, animation, winSound);
  }

  protected build(): AbstractAction {
    if (!this.winLines.length) return new DelayAction(this.config.noWinDelay);
    const sounded = new Set<number | undefined>();
    const turns = this.winLines.map((line) => {
      // Each kind of icon is heard once, however many lines it pays.
      const icons = line.iconsIndexes.map((position) => this.getIconInfo(position).drawableIndex);
      const paying = icons.find((icon) => !this.wildIndexes.includes(icon));
      if (sounded.has(paying)) return this.getSingleLineWithoutSoundAction(line);
      sounded.add(paying);
      return this.getSingleLineWithSoundAction(line);
    });
    return new SequenceInterval([withSound(this.winSound, this.allLineBlinkAction()), ...turns]);
  }
  protected getAnimationItem(line: WinLine): AnimationLinesDataItem {
    return this.createAnimationItem(line);
  }
  protected getSingleLineWithoutSoundAction(line: WinLine): AbstractAction {
    return this.createItemAction(this.getAnimationItem(line));
  }
  protected getSingleLineWithSoundAction(line: WinLine, noSoundAction?: AbstractAction): AbstractAction {
    return this.createSoundItemAction(this.getAnimationItem(line), this.wildIndexes, noSoundAction);
  }
}
