import { ISlotIdStorage } from '#app/stages/slot/SlotIdStorage';
import type { UiControlClass } from '#app/ui/controls/IUiControlFactory';
import { ResourceObjectFactory } from '#app/ui/resources/ResourceObjectFactory';
import { inject } from '#core/di/inject';
import { ISlotParams } from '../../core/config/ISlotParams';

/** Puts the folder of the open machine in front of the paths that begin with "slot/". The others are the client's. */
export class SlotResourceObjectFactory extends ResourceObjectFactory {
  private readonly machineId = inject(ISlotIdStorage).currentSlotId;
  private readonly slotParams = inject(ISlotParams);

  protected override pathOf(type: UiControlClass, values: readonly unknown[]): string {
    const path = super.pathOf(type, values);
    return path.startsWith('slot/')
      ? `${this.slotParams.resourceConvention.getMachinePackageName(this.machineId)}/${path}`
      : path;
  }
}
