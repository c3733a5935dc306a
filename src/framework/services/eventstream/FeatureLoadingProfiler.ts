import { inject } from '#core/di/inject';
import { StopwatchHelper } from '#core/logging/StopwatchHelper';
import type { EventValue } from '#net/eventstream/Event';
import { FeatureLoadingEventType } from '../../enums/FeatureLoadingEventType';
import { IFeaturesPerformanceEventStream } from './reporters/reporters';

/** One measured loading; reports its time when it is disposed. */
export class FeatureLoadingProfile implements Disposable {
  private isReported = false;

  constructor(
    readonly eventType: FeatureLoadingEventType,
    readonly argument: EventValue,
    private readonly stopwatch: ReturnType<typeof StopwatchHelper.profile>,
    private readonly eventStream: IFeaturesPerformanceEventStream,
  ) {}

  dispose() {
    if (this.isReported) return;
    this.isReported = true;
    this.stopwatch.dispose();
    this.eventStream.sendFeatureLoadingTime(this.eventType, this.argument, this.stopwatch.timing);
  }

  [Symbol.dispose]() {
    this.dispose();
  }
}

export class FeatureLoadingProfiler {
  private readonly featuresPerformanceEventStream = inject(IFeaturesPerformanceEventStream);

  /** `using _ = profiler.profile(type)` measures the rest of the block. */
  profile(eventType: FeatureLoadingEventType, argument?: EventValue): FeatureLoadingProfile {
    const stopwatch = StopwatchHelper.profile(`Loading ${FeatureLoadingEventType[eventType]}`);
    return new FeatureLoadingProfile(eventType, argument, stopwatch, this.featuresPerformanceEventStream);
  }
}
export { FeatureLoadingProfiler as ILoadingProfiler };
