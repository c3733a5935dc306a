import { runAndForget } from '#core/tasks/tasks';
import type { GameTime } from '#engine/scene/GameTime';
import { SampleRateMeter } from '#engine/scene/SampleRateMeter';
import { DebugData, type DebugLine } from './DebugData';

abstract class SampledDebugData extends DebugData {
  private readonly sampler = new SampleRateMeter(1000);

  /** `updateInterval` is in milliseconds. */
  constructor(updateInterval: number) {
    super();
    this.sampler.measureIntervalInTicks = Math.trunc(updateInterval);
  }

  /** Counts the frame. An empty line is always due. */
  protected isDue(frameTime: GameTime): boolean {
    return this.sampler.sample(Math.trunc(frameTime.elapsedTime)) || !this.data.text;
  }
}

/** An item that computes its line anew at an interval. */
export abstract class DynamicDebugData extends SampledDebugData {
  override update(frameTime: GameTime) {
    if (this.isDue(frameTime)) this.data.copyFrom(this.updateDebugLine(frameTime));
  }

  protected abstract updateDebugLine(frameTime: GameTime): DebugLine;
}

export abstract class DynamicAsyncDebugData extends SampledDebugData {
  private isRefreshing = false;

  override update(frameTime: GameTime) {
    // Until the first answer the line is empty, and every frame would ask again.
    if (this.isDue(frameTime) && !this.isRefreshing) {
      runAndForget(this.refreshAsync(frameTime), this, 'Could not refresh a debug line');
    }
  }

  protected abstract updateDebugLineAsync(frameTime: GameTime): Promise<DebugLine>;

  private async refreshAsync(frameTime: GameTime) {
    this.isRefreshing = true;
    try {
      this.data = await this.updateDebugLineAsync(frameTime);
    } finally {
      this.isRefreshing = false;
    }
  }
}
