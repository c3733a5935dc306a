import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import { IFramePulse } from '#engine/scene/IFramePulse';
import { WaitForReelsStopAction } from '../../../../framework/reels/actions/WaitForReelsStopAction';
import { IMultiReelEngine } from '../../../../framework/reels/engine/IReelEngine';

/** Waits for the reels that are in sight. */
export class Slot305StopController {
  private readonly engines = inject(IMultiReelEngine);
  private readonly framePulse = inject(IFramePulse);

  /** Resolves when all reels that are in sight stand. */
  async stopSlotAsync(token: CancellationToken) {
    const active = this.engines.reelEngines.filter((engine) => engine.active);
    const stops = new ParallelInterval(active.map((engine) => new WaitForReelsStopAction(engine)));
    await ActionExtensions.startActionAsync(this.framePulse, stops, token);
  }
}
export { Slot305StopController as IStopController };
