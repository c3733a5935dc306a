import { inject } from '#core/di/inject';
import { SlotComponentBase } from '../../../framework/core/components/SlotComponentBase';
import { IOverlappingIconsController } from '../icons/overlappingIcons';
import { IProgressFacade } from './SpinProgressFacade';

/** Takes the spin progress out of the way of free spins. */
export class SpinProgressFreeSpinsComponent extends SlotComponentBase {
  protected readonly progressFacade = inject(IProgressFacade);
  protected readonly overlappingIconsController = inject(IOverlappingIconsController);

  override subscribe() {
    this.machineEnvironment.slotState.startFreeSpins.add(
      () => this.onFreeSpinsBegin(),
      this,
      'Could not put the spin progress aside',
    );
  }

  onFreeSpinsBegin(): Promise<void> | void {
    this.overlappingIconsController.clear();
    this.progressFacade.setEnabled(false);
  }
}
