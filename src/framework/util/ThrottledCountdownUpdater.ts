/** May be updated in every frame, and passes the remaining time on once in each interval. */
export class ThrottledCountdownUpdater {
  throttlingInterval = 1000;
  private lastStep = 0;
  private isCompleted = false;

  constructor(
    private readonly getRemainingTime: () => number,
    private readonly onUpdate: (remainingTime: number) => void,
    private readonly onCompleted?: () => void,
  ) {}

  update() {
    const remainingTime = this.getRemainingTime();
    if (remainingTime > 0) {
      this.isCompleted = false;
      const step = Math.ceil(remainingTime / this.throttlingInterval);
      if (step === this.lastStep) return;
      this.lastStep = step;
      this.onUpdate(remainingTime);
    } else if (!this.isCompleted) {
      this.isCompleted = true;
      this.onCompleted?.();
    }
  }
}
