import type { AbstractAction } from '../actions/AbstractAction';
import { ActionActivator } from '../actions/ActionActivator';
import type { IFramePulse } from '../IFramePulse';
import { tryNested } from './nesting';

/** One run of the action of a state or transition. If the action fails, that is logged and the states go on. */
export class Playback extends ActionActivator {
  constructor(
    pulse: IFramePulse,
    action: AbstractAction,
    private readonly proceed: () => void,
  ) {
    super(pulse, action);
  }

  /** False for an endless action, for which nobody waits. */
  get isAwaited(): boolean {
    return this.started && !this.action?.isEndless;
  }

  /** Starts the action and applies its instant parts now, so that no frame shows a state half applied. */
  play() {
    if (!tryNested(() => this.startAtOnce())) this.start();
  }

  /** Brings the action to its end, but does not go on to what would have followed it. */
  interrupt() {
    if (!this.started) return;
    this.stop();
    tryNested(() => this.endAction());
  }

  protected override onEnded() {
    this.proceed();
  }
}
