import * as kit from '../../kit';
import { FeatureOverlayBootstrapper, FeatureOverlayModule } from '../slotFeatureOverlay/machine';

export class DerivedMachineBootstrapper extends FeatureOverlayBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper.removeComponent(kit.StartPopupComponent);
  }
}

export const machine: kit.Machine = { module: FeatureOverlayModule, bootstrapper: DerivedMachineBootstrapper };
