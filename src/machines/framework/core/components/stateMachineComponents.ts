import { inject } from '#core/di/inject';
import { IStateMachineBehavior } from '../states/IStateMachineBehavior';
import { IStateMachineStateController } from '../states/stateControllers';
import { ITransitionController } from '../states/transitionControllers';
import { EnvironmentComponentBase, SlotComponentBase } from './SlotComponentBase';

/** Does nothing. It is the key of the place in the list where the game state machine is built. */
export class NoOpEnvironmentComponent extends EnvironmentComponentBase {}

/** Builds the game state machine from the behaviours that the machine's module has registered. */
export class GameStateMachineComponent extends NoOpEnvironmentComponent {
  private readonly behaviors = inject.all(IStateMachineBehavior);

  override processEnvironment() {
    const { gameStateMachine, machineEnvironment } = this;
    gameStateMachine.configure(this.behaviors);
    gameStateMachine.canStop = () =>
      (this.isFreeSpins ? machineEnvironment.gameConfig.freeSpinConfig : this.getRegularSpinConfig()).spinStop;
  }
}

// These two follow all other components, so that a machine's workers take the place of what machines commonly show.

export class StateControllersInitializer extends SlotComponentBase {
  private readonly stateControllers = inject.all(IStateMachineStateController);

  override initialize() {
    const taken = new Set<string>();
    for (const controller of this.stateControllers) {
      const { stateName, replaces } = controller;
      if (taken.has(stateName) && !replaces) {
        throw new Error(
          `The state "${stateName}" is shown by two registrations. If the second one is to take its place, use replaceInState.`,
        );
      }
      taken.add(stateName);
      controller.setStateEnterAction(this.gameStateMachine);
    }
  }
}

export class TransitionControllersInitializer extends SlotComponentBase {
  private readonly transitionControllers = inject.all(ITransitionController);

  override initialize() {
    for (const controller of this.transitionControllers) controller.setTransitionAction(this.gameStateMachine);
  }
}
