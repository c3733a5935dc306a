import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { Awaiter } from '#core/tasks/Awaiter';
import * as kit from '../../kit';

/** Tells of the number of free spins alone, and goes on when whoever shows it has finished. */
export class FreeSpinsStartMessageComponent extends kit.FreeSpinsStartPopupComponent {
  protected override isStartFreeSpins(response: kit.SpinResponse, previous = new kit.SpinResponse()) {
    return super.isStartFreeSpins(response, previous);
  }

  protected override async onStartFreeSpinPopup(response: kit.SpinResponse, previous?: kit.SpinResponse) {
    const { freeSpins, freeSpinModeId, currentFreeSpins } = response;
    // Free spins that win further ones have a popup that tells these alone.
    if (currentFreeSpins) return super.onStartFreeSpinPopup(response, previous);
    const { count } = freeSpins;
    const awaiter = new Awaiter();
    awaiter.addRef();
    this.sendFreeSpinsStartEvent(awaiter, 0, count, count, freeSpinModeId);
    await awaiter.task;
    this.processAfterStartFreeSpinPopupClosed();
  }
}

export class FreeSpinSoundModule extends kit.StandardSlotModule {
  protected override registerScatter(builder: ContainerBuilder) {
    builder.registerType(FreeSpinsStartMessageComponent).as(kit.FreeSpinsStartPopupComponent);
  }
}

export class FreeSpinSoundBootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper.removeComponent(kit.WildActivatorComponent).addComponent(kit.FreeSpinSoundSwitcher);
  }
}

export const machine: kit.Machine = { module: FreeSpinSoundModule, bootstrapper: FreeSpinSoundBootstrapper };
