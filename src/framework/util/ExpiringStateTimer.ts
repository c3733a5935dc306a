import { Signal } from '#core/signals/Signal';
import { DelayTimer } from '#core/tasks/DelayTimer';

/** Tells when the time is up that a server has given to a state. */
export class ExpiringStateTimer<State extends { readonly remainingMillis: number }> {
  readonly expired = new Signal<[state: State]>();
  private timer: DelayTimer | undefined;

  constructor(readonly state: State) {}

  /** A timer that runs begins anew. */
  start() {
    this.stop();
    this.wait(this.state.remainingMillis);
  }

  stop() {
    this.timer?.dispose();
    this.timer = undefined;
  }

  dispose() {
    this.stop();
    this.expired.clear();
  }

  private wait(milliseconds: number) {
    const rest = milliseconds - LONGEST_DELAY;
    this.timer = new DelayTimer(Math.min(milliseconds, LONGEST_DELAY));
    this.timer.elapsed.add(() => (rest > 0 ? this.wait(rest) : this.expired.emit(this.state)), this);
  }
}

/** The platform's timers fire at once when they are asked for more: under 25 days, which a season outlasts. */
const LONGEST_DELAY = 2 ** 31 - 1;
