import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import * as kit from '../../kit';
import { Slot105Bootstrapper, Slot105Module } from '../slot105/machine';

/** Counts in the field of the total, since the field of the win shows that of each spin. */
export class VavidIriTotalWinController extends kit.FooterWinCounter {
  constructor(environment = inject(kit.MachineEnvironment)) {
    super((amount) => {
      const { totalWinText } = environment.footer;
      if (totalWinText) totalWinText.text = amount;
    });
  }
}

/** Leaves the total of the free spins to the controller, which counts up to it. */
export class VavidIriWinMessageComponent extends kit.WinMessageComponent {
  protected override sendWinMessage({ winAmount, freeSpinsAmount }: kit.SpinResponse) {
    const before = Math.max(0, freeSpinsAmount - winAmount);
    this.machineEnvironment.eventAggregator.sendMessage(new kit.SlotEventsWin(winAmount, before));
  }
}

export class VavidIriTotalWinModule extends Slot105Module {
  override load(builder: ContainerBuilder) {
    super.load(builder);
    builder.registerType(kit.FooterWithTotalWinWithoutLinesComponent).as(kit.FreeSpinsFooterController);
    builder.registerType(VavidIriTotalWinController).as(kit.ITotalWinController);
    builder.registerType(VavidIriWinMessageComponent).as(kit.WinMessageComponent);
  }
}

export class VavidIriTotalWinBootstrapper extends Slot105Bootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper.addComponent(kit.FooterTotalWinComponent);
  }
}

export const machine: kit.Machine = { module: VavidIriTotalWinModule, bootstrapper: VavidIriTotalWinBootstrapper };
