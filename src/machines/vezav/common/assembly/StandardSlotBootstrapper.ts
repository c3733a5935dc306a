import { ActionPlanComponent } from '../../../framework/wins/plans/ActionPlanComponent';
import { SlotBootstrapperBase } from './SlotBootstrapperBase';
import { spinComponents } from './SlotComponentsExtensions';

/** The list of most machines: four components show the spins, in place of an action plan. */
export class StandardSlotBootstrapper extends SlotBootstrapperBase {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper.removeComponent(ActionPlanComponent).addComponents(...spinComponents);
  }
}

export class ClassicSlotBootstrapper extends StandardSlotBootstrapper {}
