import { listens, on } from '#core/bus/handles';
import { SECOND } from '#core/dates';
import { AndroidAnrSleepCheatEvent } from './hotKeys';

/** Android reports an application that has not answered for 5 seconds. */
const sleepTime = 10 * SECOND;

export class AnrSleeper {
  private readonly listening = listens(this, on(AndroidAnrSleepCheatEvent, this.sleep));

  dispose() {
    this.listening.dispose();
  }

  private sleep() {
    const end = performance.now() + sleepTime;
    let now: number;
    do now = performance.now();
    while (now < end);
  }
}
