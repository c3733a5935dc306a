import type { AbstractTransition } from '#engine/scene/states/AbstractTransition';
import type { BaseState } from '#engine/scene/states/BaseState';

export class StateEnteredSubscription<State extends BaseState> {
  constructor(
    private readonly state: State,
    private readonly callback?: (state: State) => void,
  ) {}

  subscribe() {
    this.state.entered.add(this.onStateEntered, this);
  }

  unsubscribe() {
    this.state.entered.remove(this.onStateEntered, this);
  }

  onStateEntered() {
    this.callback?.(this.state);
  }
}

export class TransitionTriggeredSubscription<Transition extends AbstractTransition> {
  constructor(
    private readonly transition: Transition,
    private readonly callback?: (transition: Transition) => void,
  ) {}

  subscribe() {
    this.transition.triggered.add(this.onTransitionTriggered, this);
  }

  unsubscribe() {
    this.transition.triggered.remove(this.onTransitionTriggered, this);
  }

  onTransitionTriggered() {
    this.callback?.(this.transition);
  }
}
