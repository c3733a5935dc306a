import type { AbstractAction } from '../actions/AbstractAction';
import { ActionActivator } from '../actions/ActionActivator';
import type { IFramePulse } from '../IFramePulse';

/** States that lead to each other in no time go on in the next frame from this depth on, instead of for ever. */
const mostNested = 32;
let nested = 0;

/** One run of the action of a state or transition. If the action fails, that is logged and the states go on. */
export class Playback extends ActionActivator {
  constructor(
    pulse: IFramePulse,
    action: AbstractAction,
    private readonly proceed: () => void,
  ) {
    super(pulse, action);
  }

  /** Nobody waits for an action without end. */
  get isAwaited(): boolean {
    return this.started && !this.action?.isEndless;
  }

  /** What takes no time happens now, so that no frame shows a state half applied. */
  play() {
    if (nested >= mostNested) return this.start();
    nested++;
    try {
      this.startAtOnce();
    } finally {
      nested--;
    }
  }
  /** Brings the action to its end, but does not go on to what would have followed it. */
  interrupt() {
    if (!this.started) return;
    this.stop();
    this.endAction();
  }

  protected override onEnded() {
    this.proceed();
  }
}
