import { type ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { type SpinResponse } from '../../framework/core/answers/SpinResponse';
import type { Machine } from '../../framework/core/game/Machine';
import { MachineEnvironment } from '../../framework/core/MachineEnvironment';
import { SlotEventsWin } from '../../framework/core/messages/slotMessages';
import { FooterWithTotalWinWithoutLinesComponent } from '../../framework/screen/footer/FooterComponent';
import { ITotalWinController } from '../../framework/screen/footer/footerFacets';
import { FooterWinCounter } from '../../framework/screen/footer/FooterWinCounter';
import { FreeSpinsFooterController } from '../../framework/screen/footer/FreeSpinsFooterController';
import { FooterTotalWinComponent } from '../../framework/screen/footer/totalWinComponents';
import { WinMessageComponent } from '../../framework/wins/spins/WinMessageComponent';
import { Slot105Bootstrapper, Slot105Module } from '../slot105/machine';

/** Counts in the field of the total, since the field of the win shows that of each spin. */
export class VavidIriTotalWinController extends FooterWinCounter {
  constructor(environment = inject(MachineEnvironment)) {
    super((amount) => {
      const { totalWinText } = environment.footer;
      if (totalWinText) totalWinText.text = amount;
    });
  }
}

/** Leaves the total of the free spins to the controller, which counts up to it. */
export class VavidIriWinMessageComponent extends WinMessageComponent {
  protected override sendWinMessage({ winAmount, freeSpinsAmount }: SpinResponse) {
    const before = Math.max(0, freeSpinsAmount - winAmount);
    this.machineEnvironment.eventAggregator.sendMessage(new SlotEventsWin(winAmount, before));
  }
}

export class VavidIriTotalWinModule extends Slot105Module {
  override load(builder: ContainerBuilder) {
    super.load(builder);
    builder.registerType(FooterWithTotalWinWithoutLinesComponent).as(FreeSpinsFooterController);
    builder.registerType(VavidIriTotalWinController).as(ITotalWinController);
    builder.registerType(VavidIriWinMessageComponent).as(WinMessageComponent);
  }
}

export class VavidIriTotalWinBootstrapper extends Slot105Bootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper.addComponent(FooterTotalWinComponent);
  }
}

export const machine: Machine = { module: VavidIriTotalWinModule, bootstrapper: VavidIriTotalWinBootstrapper };
