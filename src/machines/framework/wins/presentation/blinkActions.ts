import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { DelayAction, EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import type { ISoundPlayer } from '#engine/scene/actions/soundActions';
import type { WinLine } from '../../core/answers/SpinResponse';
import type { SpinConfig } from '../../core/config/GameConfig';
import { BaseAction } from '../../reels/actions/BaseAction';
import { REPEATED_ANIMATION } from '../../reels/icons/IconWrapper';
import { type ColoringLine, LitCell } from '../lines/ColoringLine';
import type { ILinesRenderer } from '../lines/ILinesRenderer';
import { AddLinesAction, ClearLinesAction, LineBlinkAction } from '../lines/lineActions';
import type { LineModel } from '../lines/LineModel';
import type { EngineWin } from '../spins/EngineActions';
import { NoWinLinesUtils } from './NoWinLinesUtils';
import { payLinesOf, startOnIcon, stopOnIcon, winningPositions, withLowMusic, withSound } from './winCells';

export type BlinkConfig = Pick<SpinConfig, 'blinkDuration' | 'blinkIterations' | 'generalWinBlink' | 'noWinDelay'>;

/** What the lines of a win are drawn with. */
export interface LinesWin extends Pick<EngineWin, 'engine' | 'winLines' | 'lineModel' | 'lineRenderer'> {
  readonly config: BlinkConfig;
  readonly winSound?: ISoundPlayer | undefined;
  /** What the icons play, if it is not their main animation. */
  readonly animation?: string;
}
/** A win as `overWins` hands it over, with its sound. All win animations begin with it. */
export type ShownWin = LinesWin & Omit<EngineWin, 'config'>;

export abstract class DrawWinLinesAction<W extends LinesWin = ShownWin> extends BaseAction {
  constructor(protected readonly win: W) {
    super();
  }

  /** They take the place of what was drawn. */
  protected addDrawableLines(lines: readonly ColoringLine[]): AbstractAction {
    const { lineRenderer } = this.win;
    return new SequenceInterval([new ClearLinesAction(lineRenderer), new AddLinesAction(lineRenderer, lines)]);
  }
}

export class AllLinesBlinkAction extends DrawWinLinesAction<LinesWin> {
  /** The general blink, which shows the whole win at a glance, has a count of its own. */
  constructor(
    win: LinesWin,
    protected readonly lines: readonly ColoringLine[],
    private readonly isGeneralBlink = false,
  ) {
    super(win);
  }

  protected build(): AbstractAction {
    if (!this.lines.length) return new EmptyIntervalAction();
    const { blinkDuration, blinkIterations, generalWinBlink } = this.win.config;
    const count = this.isGeneralBlink ? generalWinBlink : blinkIterations;
    return new SequenceInterval([
      this.addDrawableLines(this.lines),
      new LineBlinkAction(this.win.lineRenderer, blinkDuration, count),
    ]);
  }
}

export abstract class WinLinesAction<W extends LinesWin = ShownWin> extends DrawWinLinesAction<W> {
  protected getColoringLines(): ColoringLine[] {
    return payLinesOf(this.win.winLines, this.win.lineModel);
  }

  protected allLineBlinkAction(isGeneralBlink = true): AbstractAction {
    return new AllLinesBlinkAction(this.win, this.getColoringLines(), isGeneralBlink);
  }
}

/** All lines blink while the win sound plays. */
export class LinesBlinkWinAction<W extends LinesWin = ShownWin> extends WinLinesAction<W> {
  protected readonly isGeneralBlink: boolean = false;

  protected build(): AbstractAction {
    const { winLines, winSound, config } = this.win;
    if (!winLines.length) return new DelayAction(config.noWinDelay);
    return withSound(winSound, this.allLineBlinkAction(this.isGeneralBlink));
  }
}
export class FlaggedLinesBlinkWinAction extends LinesBlinkWinAction {
  protected override readonly isGeneralBlink = true;
}

/** Leaves nothing drawn. */
export function withPlayingIcons({ engine, winLines, lineRenderer }: LinesWin, action: AbstractAction) {
  const { reelCount } = engine.reelConfig;
  const onIcons = (act: typeof startOnIcon) =>
    winningPositions(winLines).map((position) =>
      act(engine, position % reelCount, Math.floor(position / reelCount), REPEATED_ANIMATION),
    );
  return new SequenceInterval([
    ...onIcons(startOnIcon),
    action,
    ...onIcons(stopOnIcon),
    new ClearLinesAction(lineRenderer),
  ]);
}

/** The winning cells are lit for a moment while their icons play, under lowered music. */
export class FreeSpinNoWinLineAction extends LinesBlinkWinAction {
  constructor(
    win: ShownWin,
    protected readonly fsSound?: ISoundPlayer,
  ) {
    super(win);
  }

  protected override build(): AbstractAction {
    if (!this.win.winLines.length) return super.build();
    return withLowMusic(this.fsSound, withPlayingIcons(this.win, super.build()));
  }

  protected override getColoringLines() {
    const { winLines, viewReels, engine, lineModel } = this.win;
    return NoWinLinesUtils.getColoringLines(winLines, viewReels, engine, lineModel).map((cell) => new LitCell(cell));
  }
}
export class AutoSpinNoWinLineAction extends FreeSpinNoWinLineAction {
  protected override readonly isGeneralBlink = true;
}

export class SingleBlinkWinLinesBuilder {
  constructor(
    private readonly lineRenderer: ILinesRenderer,
    private readonly lineModel: LineModel,
    private readonly blinkDuration: number,
  ) {}

  create(winLines: readonly WinLine[]): AbstractAction {
    if (!winLines.length) return new EmptyIntervalAction();
    return blinkLines(this.lineRenderer, payLinesOf(winLines, this.lineModel), this.blinkDuration, 1);
  }
}

/** Shows these lines alone, and leaves nothing drawn. */
export const blinkLines = (renderer: ILinesRenderer, lines: readonly ColoringLine[], duration: number, count: number) =>
  new SequenceInterval([
    new ClearLinesAction(renderer),
    new AddLinesAction(renderer, lines),
    new LineBlinkAction(renderer, duration, count),
    new ClearLinesAction(renderer),
  ]);
