import type { SoundPlayer } from '#engine/audio/SoundPlayer';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import type { IAnticipationConfig, ISpinConfig } from '../../core/config/GameConfig';
import type { ILinesRenderer } from '../../wins/lines/ILinesRenderer';
import { ClearLinesAction } from '../../wins/lines/lineActions';
import { type IIconActivator, WHOLE_REEL } from '../anticipation/IIconActivator';
import type { IReelEngine } from '../engine/IReelEngine';
import { BaseAction } from './BaseAction';
import { WaitUntilAction } from './WaitForReelsStopAction';

/** Starts reel after reel, except those that are held, and ends when all have their speed. */
export class ReelsSpinAction extends BaseAction {
  constructor(
    protected readonly engine: IReelEngine,
    protected readonly spinConfig: ISpinConfig,
  ) {
    super();
  }

  protected build() {
    const { engine } = this;
    const { spinStartDelay, spinSpeed, directions, accelerationDuration } = this.spinConfig;
    const start = (reel: number) =>
      engine.start(reel, { x: 0, y: spinSpeed * (directions[reel] ?? 1) }, accelerationDuration);
    const steps = reelsOf(engine)
      .filter((reel) => !engine.isHeld(reel))
      .flatMap((reel) => [new DelayAction(spinStartDelay), new FuncIntervalAction(() => start(reel))]);
    return new SequenceInterval([...steps, new WaitUntilAction(() => !engine.isAccelerating)]);
  }
}

export class StopAnticipatorsAction extends BaseAction {
  constructor(
    private readonly engine: IReelEngine,
    private readonly activator: IIconActivator | undefined,
    private readonly config: IAnticipationConfig,
  ) {
    super();
  }

  protected build() {
    const { anticipationIcons, anticipationReels } = this.config;
    return new FuncIntervalAction(() => {
      for (const reel of reelsOf(this.engine)) {
        for (const [group, icon] of anticipationIcons.entries()) {
          if (anticipationReels[group]?.includes(reel)) this.activator?.stop(reel, WHOLE_REEL, icon, group);
        }
      }
    });
  }
}

/** What the start of one engine needs. */
export interface StartSpinValues {
  readonly engine: IReelEngine;
  readonly spinConfig: ISpinConfig;
  readonly anticipationConfig: IAnticipationConfig;
  readonly anticipatorActivator?: IIconActivator | undefined;
  readonly linesRenderer?: ILinesRenderer | undefined;
  readonly startSpinSound?: SoundPlayer | undefined;
}

/** Clears what the last spin has left on the reels, and starts them. */
export class StartSpinAction extends BaseAction {
  constructor(protected readonly values: StartSpinValues) {
    super();
  }

  protected build() {
    const { engine, anticipatorActivator, anticipationConfig, linesRenderer } = this.values;
    return new SequenceInterval([
      new StopAnticipatorsAction(engine, anticipatorActivator, anticipationConfig),
      new ClearLinesAction(linesRenderer),
      new FuncIntervalAction(() => this.playSound(), false),
      this.createReelsSpinAction(),
    ]);
  }

  protected createReelsSpinAction(): AbstractAction {
    return new ReelsSpinAction(this.values.engine, this.values.spinConfig);
  }

  /** A sound that still plays goes on, since in free spins it is the music. */
  protected playSound() {
    const { startSpinSound } = this.values;
    if (!startSpinSound?.isPlaying) startSpinSound?.play();
  }
}

export const reelsOf = (engine: IReelEngine) =>
  Array.from({ length: engine.internalConfig.reelCount }, (_, reel) => reel);
