import { AbstractIntervalAction } from '#engine/scene/actions/AbstractIntervalAction';
import type { IReelEngine } from '../engine/IReelEngine';

/** Ends in the first frame in which the condition holds. */
export class WaitUntilAction extends AbstractIntervalAction {
  constructor(private readonly condition: () => boolean) {
    super();
  }

  protected override update() {
    return this.condition();
  }
}

/** Ends when all reels of the engine stand, and so at once if they already do. */
export class WaitForReelsStopAction extends WaitUntilAction {
  constructor(engine: IReelEngine) {
    super(() => !engine.isSpinning);
  }
}
