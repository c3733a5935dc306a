import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';
import { Slot305MachineModule } from '../slot305/machine';

const { SLOT_305_MEGA_JACKPOT, SLOT_360_MEGA_JACKPOT } = kit.SocialJackpotConstants;

export class Slot360SocialJackpotModule extends kit.Slot305SocialJackpotModule {
  protected override registerSocialJackpotSpecificModule(builder: ContainerBuilder) {
    this.registerMegaJackpot(builder, SLOT_360_MEGA_JACKPOT);
  }
}

export class Slot360ReSpinsModule extends kit.Slot305Module {
  protected override registerSocialJackpotSpecific(builder: ContainerBuilder) {
    builder.registerType(kit.Slot305SocialJackpotReSpinsController, SLOT_360_MEGA_JACKPOT);
  }
}

export class Slot360Module extends Slot305MachineModule {
  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new Slot360SocialJackpotModule());
    builder.registerModule(new Slot360ReSpinsModule());
  }
}

export class Slot360Bootstrapper extends kit.Slot305BootstrapperBase {
  override addComponentsInternal() {
    super.addComponentsInternal();
    kit.SlotComponentsExtensions.replaceSocialJackpotComponentsWithDifferentName(
      this.bootstrapper,
      SLOT_305_MEGA_JACKPOT,
      SLOT_360_MEGA_JACKPOT,
    );
  }
}

export const machine: kit.Machine = { module: Slot360Module, bootstrapper: Slot360Bootstrapper };
