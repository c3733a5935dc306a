import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import type { ISoundPlayer } from '#engine/scene/actions/soundActions';
import { REPEATED_ANIMATION } from '../../reels/icons/IconWrapper';
import { LitCell } from '../lines/ColoringLine';
import type { AnimationLinesDataItem } from './animationData';
import { type LinesWin, WinLinesAction, blinkLines } from './blinkActions';
import { startOnIcon, stopOnIcon, withSound } from './winCells';

/** One turn of a win: the lines of the item blink, while its cells are lit and their icons play. */
export class SingleWinLineAction extends WinLinesAction<LinesWin> {
  constructor(
    win: LinesWin,
    protected readonly animationItem: AnimationLinesDataItem,
  ) {
    super(win);
  }

  protected build(): AbstractAction {
    const { engine, lineModel, lineRenderer, config } = this.win;
    const { linesBatch, iconsBatch } = this.animationItem;
    if (!linesBatch.length && !iconsBatch.length) return new EmptyIntervalAction();
    const { reelCount } = engine.reelConfig;
    const cells = iconsBatch.map(
      ({ reel, line }) => new LitCell(lineModel.getSymbolBoundLine(line * reelCount + reel)),
    );
    return new SequenceInterval([
      ...iconsBatch.map(({ reel, line }) => this.startAnimationOnIcon(reel, line)),
      blinkLines(lineRenderer, [...cells, ...linesBatch], config.blinkDuration, config.blinkIterations),
      ...iconsBatch.map(({ reel, line }) => this.stopAnimationOnIcon(reel, line)),
    ]);
  }

  protected startAnimationOnIcon(reel: number, line: number): AbstractAction {
    return startOnIcon(this.win.engine, reel, line, this.win.animation ?? REPEATED_ANIMATION);
  }

  protected stopAnimationOnIcon(reel: number, line: number): AbstractAction {
    return stopOnIcon(this.win.engine, reel, line, this.win.animation ?? REPEATED_ANIMATION);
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
    win: LinesWin,
    animationItem: AnimationLinesDataItem,
    excludedIcons: readonly number[],
    noSoundAction?: AbstractAction,
  ) {
    super(win, animationItem);
    this.noSoundAction = noSoundAction;
    this.sound = this.payingIcons(excludedIcons)
      .map((icon) => win.engine.iconModel.getIconSound(icon))
      .find((sound) => sound !== undefined);
  }
}

/** Sounds the first paying icon, and is silent where that has no sound. */
export class PayingIconSoundLineAction extends LineSoundActionBase {
  constructor(win: LinesWin, animationItem: AnimationLinesDataItem, excludedIcons: readonly number[]) {
    super(win, animationItem);
    const [icon] = this.payingIcons(excludedIcons);
    if (icon !== undefined) this.sound = win.engine.iconModel.getIconSound(icon);
  }
}
