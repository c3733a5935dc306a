import { Signal } from '#core/signals/Signal';

/** Raises `lost` when its interval passes without a beat, and then rests until the next beat. */
export class HeartbeatTimer {
  readonly lost = new Signal();
  private timer: ReturnType<typeof setTimeout> | undefined;
  private isRunning = false;
  private lastBeat = 0;

  constructor(private readonly interval: number) {}

  start() {
    this.isRunning = true;
    this.restartCountdown();
  }

  beat() {
    if (this.isRunning) this.restartCountdown();
  }

  stop() {
    this.isRunning = false;
    clearTimeout(this.timer);
    this.timer = undefined;
  }

  protected expire() {
    this.lost.emit();
  }

  /** Every frame beats, so a beat only notes the time; the timer looks at it when it is due. */
  private restartCountdown() {
    this.lastBeat = Date.now();
    this.timer ??= this.checkAfter(this.interval);
  }

  private checkAfter(milliseconds: number) {
    return setTimeout(() => this.check(), milliseconds);
  }

  private check() {
    const now = Date.now();
    this.lastBeat = Math.min(this.lastBeat, now); // the clock may have been set back
    const left = this.lastBeat + this.interval - now;
    this.timer = left > 0 ? this.checkAfter(left) : undefined;
    if (left <= 0) this.expire();
  }
}

/** Raises `lost` for each silent interval, and `restored` at the first beat after that. */
export class ReceiveHeartbeatTimer extends HeartbeatTimer {
  readonly restored = new Signal();
  private isLost = false;

  override beat() {
    super.beat();
    if (!this.isLost) return;
    this.isLost = false;
    this.restored.emit();
  }

  protected override expire() {
    this.isLost = true;
    this.start();
    super.expire();
  }
}
