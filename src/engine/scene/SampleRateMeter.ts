/** Counts how often something happens in a stretch of time. A tick is a millisecond. */
export class SampleRateMeter {
  static readonly TICKS_PER_SECOND = 1000;

  /** The window over which a value is measured. */
  measureIntervalInTicks = Math.trunc(SampleRateMeter.TICKS_PER_SECOND / 10);
  samplesPerInterval = 0;
  private samples = 0;
  private ticks = 0;

  /** `intervalInTicks` is the length of time to which `samplesPerInterval` refers. */
  constructor(private readonly intervalInTicks: number) {}

  /** Counts one occurrence. Returns true when the window is full and a new value is ready. */
  sample(ticks: number): boolean {
    this.samples++;
    this.ticks += ticks;
    if (this.ticks < this.measureIntervalInTicks) return false;
    if (this.ticks) this.samplesPerInterval = (this.samples * this.intervalInTicks) / this.ticks;
    this.samples = 0;
    this.ticks = 0;
    return true;
  }
}
