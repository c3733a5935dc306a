import { inject } from '#core/di/inject';
import { ColorTools } from '#engine/graphics/math/ColorTools';
import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import type { ISpinConfig } from '../../core/config/GameConfig';
import { BaseAction } from '../../reels/actions/BaseAction';
import { reelsOf, StartSpinAction, type StartSpinValues } from '../../reels/actions/startActions';
import { WaitUntilAction } from '../../reels/actions/WaitForReelsStopAction';
import type { IReelEngine } from '../../reels/engine/IReelEngine';
import type { ColoringLine } from '../../wins/lines/ColoringLine';
import { ClearLinesAction } from '../../wins/lines/lineActions';
import { DrawWinLinesAction, type LinesWin } from '../../wins/presentation/blinkActions';
import { EngineActions } from '../../wins/spins/EngineActions';
import type { ISlotActionProvider } from '../../wins/spins/ISlotActionProvider';
import { IFastSpinDataProvider } from './IFastSpinDataProvider';

/** Starts all reels in the same frame, and faster by the time scale of fast spin. */
export class FastSpinReelsStartAction extends BaseAction {
  constructor(
    private readonly fastSpinDataProvider: IFastSpinDataProvider,
    private readonly engine: IReelEngine,
    private readonly spinConfig: ISpinConfig,
  ) {
    super();
  }

  protected build() {
    const { engine, fastSpinDataProvider } = this;
    const { spinSpeed, directions, accelerationDuration } = this.spinConfig;
    const start = (reel: number) =>
      engine.start(
        reel,
        { x: 0, y: fastSpinDataProvider.timeScale * spinSpeed * (directions[reel] ?? 1) },
        accelerationDuration,
      );
    const starts = reelsOf(engine).map((reel) => new FuncIntervalAction(() => start(reel)));
    return new ParallelInterval([...starts, new WaitUntilAction(() => !engine.isAccelerating)]);
  }
}

/** It takes the values of the regular start, but leaves the anticipators alone. */
export class FastSpinStartAction extends StartSpinAction {
  constructor(
    private readonly fastSpinDataProvider: IFastSpinDataProvider,
    regularValues: StartSpinValues,
  ) {
    super(regularValues);
  }

  protected override build() {
    const { engine, spinConfig, linesRenderer } = this.values;
    return new SequenceInterval([
      new ClearLinesAction(linesRenderer),
      new FuncIntervalAction(() => this.playSound(), false),
      new FastSpinReelsStartAction(this.fastSpinDataProvider, engine, spinConfig),
    ]);
  }
}

/** Shows the win lines at once and without blinking. */
export class SolidWinLinesAction extends DrawWinLinesAction<LinesWin> {
  constructor(
    win: LinesWin,
    private readonly lines: readonly ColoringLine[],
  ) {
    super(win);
  }

  protected build() {
    if (!this.lines.length) return new EmptyIntervalAction();
    const makeOpaque = () => {
      for (const line of this.win.lineRenderer.drawableLines) line.color = ColorTools.withAlpha(line.color, 255);
    };
    return new SequenceInterval([this.addDrawableLines(this.lines), new FuncIntervalAction(makeOpaque)]);
  }
}

/** Starts the paid spins of a machine with fast spin, each in the way that is chosen at that moment. */
export class FastSpinStartActionProvider implements ISlotActionProvider {
  private readonly engineActions = inject(EngineActions);
  private readonly fastSpin = inject(IFastSpinDataProvider);

  getAction() {
    const { engineActions, fastSpin } = this;
    const createFast = (values: StartSpinValues) => new FastSpinStartAction(fastSpin, values);
    return engineActions.start(engineActions.soundModel, fastSpin.isFastSpinFeatureEnabled ? createFast : undefined);
  }
}
