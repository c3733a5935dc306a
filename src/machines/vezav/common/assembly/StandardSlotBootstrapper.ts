import { ActionPlanComponent } from '../../../framework/wins/plans/ActionPlanComponent';
import { BonusComponent } from '../../../framework/wins/spins/BonusComponent';
import { FreeSpinsComponent } from '../../../framework/wins/spins/FreeSpinsComponent';
import { RegularSpinComponent } from '../../../framework/wins/spins/RegularSpinComponent';
import { ScatterComponent } from '../../../framework/wins/spins/ScatterComponent';
import { SlotBootstrapperBase } from './SlotBootstrapperBase';

/** The list of most machines: four components show the spins, in place of an action plan. */
export class StandardSlotBootstrapper extends SlotBootstrapperBase {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .removeComponent(ActionPlanComponent)
      .addComponents(RegularSpinComponent, BonusComponent, ScatterComponent, FreeSpinsComponent);
  }
}

export class ClassicSlotBootstrapper extends StandardSlotBootstrapper {}
