import { Signal } from '#core/signals/Signal';
import type { AbstractTransition } from './AbstractTransition';
import type { BaseState } from './BaseState';
import type { Playback } from './Playback';

/** One run of a transition, from its trigger until it is finished or interrupted. */
export class TransitionContext {
  readonly targetState: BaseState;
  readonly released = new Signal<[context: TransitionContext]>();
  event: object | undefined;
  /** The run of the transition's action. */
  playback: Playback | undefined;
  isReleased = false;
  private readonly isChangingState: boolean;

  constructor(
    readonly transition: AbstractTransition,
    readonly sourceState = transition.sourceState,
  ) {
    this.targetState = transition.targetState;
    this.isChangingState = sourceState !== this.targetState || !sourceState.isActive;
  }

  /** Each step may send an event that interrupts this run; the remaining steps are then left out. */
  doTrigger(event: object) {
    this.event = event;
    this.targetState.incoming = this;
    if (this.isChangingState) {
      this.sourceState.doExit(event);
      if (!this.isReleased) this.targetState.doEntering(event);
    } else {
      // Completes an entering that is still under way, and leaves an entered state alone.
      this.targetState.doEnter(event);
    }
    if (!this.isReleased) this.transition.doTrigger(this, event);
  }

  doInterrupt() {
    if (!this.release()) return;
    this.transition.doInterrupt(this);
    this.targetState.checkWaits();
  }

  doFinish() {
    if (!this.release()) return;
    if (this.isChangingState) this.targetState.doEnter(this.event);
    this.transition.doFinish(this);
    this.targetState.checkWaits();
  }

  /** Stops the action where it is, so that its end triggers nothing. */
  abandon() {
    if (this.release()) this.playback?.stop();
  }

  private release(): boolean {
    if (this.isReleased) return false;
    this.isReleased = true;
    if (this.targetState.incoming === this) this.targetState.incoming = undefined;
    this.released.emit(this);
    return true;
  }
}
