/** Runs on with a remaining time that a server named. */
export class TimeToFinishTracker {
  private timeToFinishMs = 0;
  private receivedAt = 0;

  get finishedUp(): boolean {
    return this.getTimeToFinish() === 0;
  }

  updateTimeToFinishMs(milliseconds: number) {
    this.timeToFinishMs = milliseconds;
    this.receivedAt = Date.now();
  }

  /** These are milliseconds, and never fewer than 0. */
  getTimeToFinish(): number {
    return Math.max(0, Math.trunc(this.timeToFinishMs - (Date.now() - this.receivedAt)));
  }
}
