/** Divides values into ranges of equal length. */
export class RangeStateDetector {
  readonly maxState: number;

  constructor(
    private readonly minState: number,
    private readonly stateCount: number,
    private readonly stateRange: number,
  ) {
    this.maxState = minState + stateCount * stateRange - 1;
  }

  /** Returns the number of the range, from 1, or -1 outside of all. */
  detectState(value: number) {
    if (value < this.minState || value > this.maxState) return -1;
    return this.stateCount - Math.floor((this.maxState - value) / this.stateRange);
  }
}

export class FeedProgressItem<Animation = string> {
  id = 0;
  currentProgress = 0;
  progressSize = 0;
  feedPrice = 0;
  showAnimation: Animation | undefined;
  idleAnimation: Animation | undefined;
  feedAnimation: Animation | undefined;
  growAnimation: Animation | undefined;

  get isCompleted() {
    return this.currentProgress >= this.progressSize;
  }

  increaseProgress() {
    this.currentProgress = Math.min(this.currentProgress + 1, this.progressSize);
  }
}

export class AvailableProgressSection {
  availableProgressAmount = 0;
}
