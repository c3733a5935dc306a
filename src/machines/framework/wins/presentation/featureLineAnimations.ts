import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import { type ISoundPlayer, StopSoundAction } from '#engine/scene/actions/soundActions';
import type { ReelIcons } from '../../core/answers/iconMatrices';
import type { WinLine } from '../../core/answers/SpinResponse';
import type { IReelEngine } from '../../reels/engine/IReelEngine';
import type { ILinesRenderer } from '../lines/ILinesRenderer';
import type { LineModel } from '../lines/LineModel';
import { AnimationLinesDataItem } from './animationData';
import { BaseAnimWinLineAction } from './BaseAnimWinLineAction';
import type { BlinkConfig } from './blinkActions';
import { holdsAnyIcon, iconsOnReels, withSound } from './winCells';

/** The win of a spin that starts free spins: the scatters are shown last, right before what they bring. */
export abstract class ScatterLineAnimationBase extends BaseAnimWinLineAction {
  constructor(
    engine: IReelEngine,
    viewReels: ReelIcons,
    winLines: readonly WinLine[],
    lineModel: LineModel,
    lineRenderer: ILinesRenderer,
    config: BlinkConfig,
    animation: string,
    winSound: ISoundPlayer | undefined,
    protected readonly startSpinSound: ISoundPlayer | undefined,
    protected readonly scatterIcons: readonly number[],
  ) {
    super(engine, viewReels, winLines, lineModel, lineRenderer, config, animation, winSound);
  }

  /** The first win off the pay lines, if a scatter is part of it. */
  protected getScatterLine(_reelCount = this.engine.reelConfig.reelCount): WinLine | undefined {
    const line = this.winLines.find(({ lineIndex }) => lineIndex === 0);
    return line && holdsAnyIcon(line, this.viewReels, this.scatterIcons) ? line : undefined;
  }
  /** Without a line it gives the scatters: those of their win or, where they pay nothing, all that are seen. */
  protected override createAnimationItem(winLine = this.getScatterLine()): AnimationLinesDataItem {
    if (winLine) return super.createAnimationItem(winLine);
    return new AnimationLinesDataItem([], iconsOnReels(this.viewReels, this.scatterIcons));
  }
}

export class ScatterLinesAnimation extends ScatterLineAnimationBase {
  protected build(): AbstractAction {
    const scatterLine = this.getScatterLine();
    const hasOtherWins = this.winLines.some((line) => line !== scatterLine);
    return new SequenceInterval([
      new StopSoundAction(this.startSpinSound),
      ...(hasOtherWins ? [withSound(this.winSound, this.allLinesBlinkAction())] : []),
      withSound(this.winSound, this.createSoundItemAction(this.createAnimationItem(), [])),
    ]);
  }
  protected allLinesBlinkAction(): AbstractAction {
    return this.allLineBlinkAction();
  }
}

/** All lines together, then each in turn with the sound of its icon, the scatters first. */
export class WinLinesBlinkAnimation extends ScatterLineAnimationBase {
  constructor(
    engine: IReelEngine,
    winLines: readonly WinLine[],
    viewReels: ReelIcons,
    scatterIcons: readonly number[],
    lineModel: LineModel,
    lineRenderer: ILinesRenderer,
    config: BlinkConfig,
    animation: string,
    winSound?: ISoundPlayer,
    protected readonly wildIndexes: readonly number[] = [],
  ) {
    super(engine, viewReels, winLines, lineModel, lineRenderer, config, animation, winSound, undefined, scatterIcons);
  }

  protected build(): AbstractAction {
    if (!this.winLines.length) return new DelayAction(this.config.noWinDelay);
    const scatterLine = this.getScatterLine();
    const lines = scatterLine ? new Set([scatterLine, ...this.winLines]) : this.winLines;
    const turns = [...lines].map((line) => this.createSingleLineSoundBlinkAction(this.createAnimationItem(line)));
    return new SequenceInterval([withSound(this.winSound, this.allLineBlinkAction()), ...turns]);
  }
  protected createSingleLineSoundBlinkAction(item: AnimationLinesDataItem): AbstractAction {
    return this.createSoundItemAction(item, this.wildIndexes);
  }
}

/** The win of a spin that starts a bonus: its lines, then the bonus icons. */
export class BonusLinesAnimation extends BaseAnimWinLineAction {
  constructor(
    engine: IReelEngine,
    viewReels: ReelIcons,
    winLines: readonly WinLine[],
    lineModel: LineModel,
    lineRenderer: ILinesRenderer,
    config: BlinkConfig,
    animation: string,
    winSound: ISoundPlayer | undefined,
    protected readonly bonusIcons: readonly number[],
  ) {
    super(engine, viewReels, winLines, lineModel, lineRenderer, config, animation, winSound);
  }

  protected build(): AbstractAction {
    const bonus = this.createSoundItemAction(this.createBonusItem(), []);
    const lines = this.winLines.length ? [withSound(this.winSound, this.allLineBlinkAction())] : [];
    return new SequenceInterval([...lines, bonus]);
  }
  protected createBonusItem(): AnimationLinesDataItem {
    return new AnimationLinesDataItem([], iconsOnReels(this.viewReels, this.bonusIcons));
  }
}
export class BonusLinesAnimationBuilder extends BonusLinesAnimation {}
