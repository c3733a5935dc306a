import * as kit from '../../kit';
import { Slot137Bootstrapper, Slot137Module } from '../slot137/machine';

/** Brings the background of the free spins back when the machine opens in their middle. */
export class FreeSpinsBackgroundRecoveryComponent extends kit.FreeSpinsSceneSwitcher {
  override subscribe() {
    const { FREE_SPIN_RECOVERY } = kit.GameStateMachineStates;
    this.gameStateMachine.getState(FREE_SPIN_RECOVERY).entering.add(() => this.showFreeSpinsBg(), this);
  }
}

export class Slot137FamilyModule extends Slot137Module {}

export class Slot137FamilyBootstrapper extends Slot137Bootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper.addComponent(FreeSpinsBackgroundRecoveryComponent);
  }
}

export const machine: kit.Machine = { module: Slot137FamilyModule, bootstrapper: Slot137FamilyBootstrapper };
