export interface FrameTimeData {
  readonly time: string;
  readonly ms: number;
}

export class PerformanceMetricsReport {
  /** A member of a JSON object, without braces: the sender puts it into its own. */
  static createReport(fps: number, frameTimes: readonly FrameTimeData[], udid: string): string {
    const frameTime = frameTimes.length ? { statSince: frameTimes[0]!.time, series: frameTimes } : {};
    const report = { game: 'Varnica Casino', udid, fps: [{ time: this.getCurrentTime(), fps }], frameTime };
    return `"metrics":${JSON.stringify(report)}`;
  }

  static createFrameTimeData(ms: number, time: Date): FrameTimeData {
    return { time: time.toISOString(), ms: Math.round(ms * 10) / 10 };
  }

  static getCurrentTime(): string {
    return new Date().toISOString();
  }
}
