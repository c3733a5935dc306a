import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { DelayAction, EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import type { ISoundPlayer } from '#engine/scene/actions/soundActions';
import type { ReelIcons } from '../../core/answers/iconMatrices';
import type { WinLine } from '../../core/answers/SpinResponse';
import type { SpinConfig } from '../../core/config/GameConfig';
import { BaseAction } from '../../reels/actions/BaseAction';
import type { IReelEngine } from '../../reels/engine/IReelEngine';
import { REPEATED_ANIMATION } from '../../reels/icons/IconWrapper';
import { type ColoringLine, LitCell } from '../lines/ColoringLine';
import type { ILinesRenderer } from '../lines/ILinesRenderer';
import { AddLinesAction, ClearLinesAction, LineBlinkAction } from '../lines/lineActions';
import type { LineModel } from '../lines/LineModel';
import { NoWinLinesUtils } from './NoWinLinesUtils';
import {
  iconAtPosition,
  payLinesOf,
  startOnIcon,
  stopOnIcon,
  winningPositions,
  withLowMusic,
  withSound,
} from './winCells';

export type BlinkConfig = Pick<SpinConfig, 'blinkDuration' | 'blinkIterations' | 'generalWinBlink' | 'noWinDelay'>;

export abstract class DrawWinLinesAction extends BaseAction {
  constructor(
    protected readonly engine: IReelEngine,
    protected readonly lineRenderer: ILinesRenderer,
    protected readonly config: BlinkConfig,
  ) {
    super();
  }

  /** They take the place of what was drawn. */
  protected addDrawableLines(lines: readonly ColoringLine[]): AbstractAction {
    return new SequenceInterval([
      new ClearLinesAction(this.lineRenderer),
      new AddLinesAction(this.lineRenderer, lines),
    ]);
  }
}

export class AllLinesBlinkAction extends DrawWinLinesAction {
  /** The general blink, which shows the whole win at a glance, has a count of its own. */
  constructor(
    engine: IReelEngine,
    protected readonly lines: readonly ColoringLine[],
    lineRenderer: ILinesRenderer,
    config: BlinkConfig,
    private readonly isGeneralBlink = false,
  ) {
    super(engine, lineRenderer, config);
  }

  protected build(): AbstractAction {
    if (!this.lines.length) return new EmptyIntervalAction();
    const { blinkDuration, blinkIterations, generalWinBlink } = this.config;
    const count = this.isGeneralBlink ? generalWinBlink : blinkIterations;
    return new SequenceInterval([
      this.addDrawableLines(this.lines),
      new LineBlinkAction(this.lineRenderer, blinkDuration, count),
    ]);
  }
}

export abstract class WinLinesAction extends DrawWinLinesAction {
  constructor(
    engine: IReelEngine,
    protected winLines: readonly WinLine[],
    protected readonly lineModel: LineModel,
    lineRenderer: ILinesRenderer,
    config: BlinkConfig,
    protected readonly winSound?: ISoundPlayer,
  ) {
    super(engine, lineRenderer, config);
  }

  protected getColoringLines(): ColoringLine[] {
    return payLinesOf(this.winLines, this.lineModel);
  }
  protected allLineBlinkAction(isGeneralBlink = true): AbstractAction {
    return new AllLinesBlinkAction(
      this.engine,
      this.getColoringLines(),
      this.lineRenderer,
      this.config,
      isGeneralBlink,
    );
  }
}

/** All lines blink while the win sound plays. */
export class LinesBlinkWinAction extends WinLinesAction {
  protected readonly isGeneralBlink: boolean = false;

  protected build(): AbstractAction {
    if (!this.winLines.length) return new DelayAction(this.config.noWinDelay);
    return withSound(this.winSound, this.allLineBlinkAction(this.isGeneralBlink));
  }
}
export class FlaggedLinesBlinkWinAction extends LinesBlinkWinAction {
  protected override readonly isGeneralBlink = true;
}

/** The winning cells are lit for a moment while their icons play, under lowered music. */
export class FreeSpinNoWinLineAction extends LinesBlinkWinAction {
  constructor(
    engine: IReelEngine,
    protected readonly viewReels: ReelIcons,
    winLines: readonly WinLine[],
    lineModel: LineModel,
    lineRenderer: ILinesRenderer,
    config: BlinkConfig,
    winSound?: ISoundPlayer,
    protected readonly fsSound?: ISoundPlayer,
  ) {
    super(engine, winLines, lineModel, lineRenderer, config, winSound);
  }

  protected override build(): AbstractAction {
    if (!this.winLines.length) return super.build();
    const { engine, viewReels, lineRenderer } = this;
    const icons = winningPositions(this.winLines).map((position) =>
      iconAtPosition(viewReels, position, engine.reelConfig.reelCount),
    );
    const onIcons = (act: typeof startOnIcon) =>
      icons.map(({ reel, line }) => act(engine, reel, line, REPEATED_ANIMATION));
    return withLowMusic(
      this.fsSound,
      new SequenceInterval([
        ...onIcons(startOnIcon),
        super.build(),
        ...onIcons(stopOnIcon),
        new ClearLinesAction(lineRenderer),
      ]),
    );
  }
  protected override getColoringLines() {
    const { winLines, viewReels, engine, lineModel } = this;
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
