import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import type { ISoundPlayer } from '#engine/scene/actions/soundActions';
import type { WinLine } from '../../core/answers/SpinResponse';
import type { IIconActivator } from '../../reels/anticipation/IIconActivator';
import type { IReelEngine } from '../../reels/engine/IReelEngine';
import { LitCell } from '../lines/ColoringLine';
import type { ILinesRenderer } from '../lines/ILinesRenderer';
import type { LineModel } from '../lines/LineModel';
import type { AnimationLinesDataItem } from './animationData';
import { type BlinkConfig, WinLinesAction, blinkLines } from './blinkActions';
import { startOnIcon, stopOnIcon, withSound } from './winCells';

/** One turn of a win: the lines of the item blink, while its cells are lit and their icons play. */
export class SingleWinLineAction extends WinLinesAction {
  constructor(
    engine: IReelEngine,
    winLines: readonly WinLine[],
    lineModel: LineModel,
    lineRenderer: ILinesRenderer,
    config: BlinkConfig,
    protected readonly animation: string,
    protected readonly animationItem: AnimationLinesDataItem,
  ) {
    super(engine, winLines, lineModel, lineRenderer, config);
  }

  protected build(): AbstractAction {
    const { linesBatch, iconsBatch } = this.animationItem;
    if (!linesBatch.length && !iconsBatch.length) return new EmptyIntervalAction();
    const { reelCount } = this.engine.reelConfig;
    const cells = iconsBatch.map(
      ({ reel, line }) => new LitCell(this.lineModel.getSymbolBoundLine(line * reelCount + reel)),
    );
    return new SequenceInterval([
      ...iconsBatch.map(({ reel, line }) => this.startAnimationOnIcon(reel, line)),
      blinkLines(this.lineRenderer, [...cells, ...linesBatch], this.config.blinkDuration, this.config.blinkIterations),
      ...iconsBatch.map(({ reel, line }) => this.stopAnimationOnIcon(reel, line)),
    ]);
  }
  protected startAnimationOnIcon(reel: number, line: number): AbstractAction {
    return startOnIcon(this.engine, reel, line, this.animation);
  }
  protected stopAnimationOnIcon(reel: number, line: number): AbstractAction {
    return stopOnIcon(this.engine, reel, line, this.animation);
  }
}
export class SingleLineBlinkAction extends SingleWinLineAction {}

/** A turn with a sound. */
export abstract class LineSoundActionBase extends SingleWinLineAction {
  protected sound: ISoundPlayer | undefined;
  /** Plays in the place of the line animation. */
  protected noSoundAction: AbstractAction | undefined;

  protected override build(): AbstractAction {
    return withSound(this.sound, this.noSoundAction ?? super.build());
  }
  /** The icons of the batch but for the excluded ones, or all of them where that leaves none. */
  protected payingIcons(excluded: readonly number[]): number[] {
    const all = this.animationItem.iconsBatch.map(({ drawableIndex }) => drawableIndex);
    const paying = all.filter((icon) => !excluded.includes(icon));
    return paying.length ? paying : all;
  }
}

/** Sounds the first paying icon that has a sound. */
export class IconBatchSoundAction extends LineSoundActionBase {
  constructor(
    engine: IReelEngine,
    winLines: readonly WinLine[],
    animationItem: AnimationLinesDataItem,
    excludedIcons: readonly number[],
    noSoundAction: AbstractAction | undefined,
    lineModel: LineModel,
    lineRenderer: ILinesRenderer,
    config: BlinkConfig,
    animation: string,
  ) {
    super(engine, winLines, lineModel, lineRenderer, config, animation, animationItem);
    this.noSoundAction = noSoundAction;
    this.sound = this.payingIcons(excludedIcons)
      .map((icon) => engine.iconModel.getIconSound(icon))
      .find((sound) => sound !== undefined);
  }
}

/** Sounds the first paying icon, and is silent where that has no sound. */
export class PayingIconSoundLineAction extends LineSoundActionBase {
  constructor(
    engine: IReelEngine,
    winLines: readonly WinLine[],
    lineModel: LineModel,
    lineRenderer: ILinesRenderer,
    config: BlinkConfig,
    animation: string,
    animationItem: AnimationLinesDataItem,
    excludedIcons: readonly number[],
    protected readonly wildActivator?: IIconActivator,
  ) {
    super(engine, winLines, lineModel, lineRenderer, config, animation, animationItem);
    const [icon] = this.payingIcons(excludedIcons);
    if (icon !== undefined) this.sound = engine.iconModel.getIconSound(icon);
  }
}
