import type { AbstractAction } from './AbstractAction';
import { AbstractIntervalAction, durationOf } from './AbstractIntervalAction';
import { type TimeFunction, TweenersLinear } from './easing';

/** Plays an action with its time bent through a function, which may also run backwards for a while. */
export class TimeFunctionInterval extends AbstractIntervalAction {
  private warpedTime = 0;

  constructor(
    readonly action: AbstractAction,
    public timeFunction: TimeFunction = TweenersLinear.linearOnUnitInterval,
  ) {
    super(durationOf(action));
  }

  override getInnerActions() {
    return [this.action];
  }

  override begin() {
    super.begin();
    this.warpedTime = 0;
    this.action.begin();
  }

  protected override update(dt: number): boolean {
    const time = this.timeFunction(this.progressAt(this.elapsed)) * this.durationInMilliseconds;
    const delta = time - this.warpedTime;
    this.warpedTime = time;
    if (delta >= 0) this.advance(time, delta);
    else this.stepBackTo(time);
    return super.update(dt);
  }

  protected advance(time: number, delta: number) {
    // The action has no time before its beginning.
    this.action.step(Math.max(0, Math.min(delta, time)));
  }

  /** Restarts the inner action and steps it to `time`, because actions only run forwards. */
  protected stepBackTo(time: number) {
    this.action.begin();
    this.action.step(Math.max(0, time));
  }

  protected override onEnd() {
    this.action.end();
  }
}
