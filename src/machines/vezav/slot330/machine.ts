import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';
import { Slot317BootstrapperBase, Slot317MachineModule } from '../slot317/machine';

const { SLOT_317_MEGA_JACKPOT, SLOT_330_MEGA_JACKPOT } = kit.SocialJackpotConstants;

export class Slot330Module extends Slot317MachineModule {
  override load(builder: ContainerBuilder) {
    super.load(builder);
    builder.registerType(kit.Slot317BonusReelController, kit.START_BONUS_REEL, SLOT_330_MEGA_JACKPOT);
  }

  protected override registerJackpotModule(builder: ContainerBuilder) {
    builder.registerModule(
      new kit.SocialJackpotStartResponsePanelModule(
        kit.NamedJackpot.Mega,
        SLOT_330_MEGA_JACKPOT,
        kit.JackpotItemStructureType.Counting,
        kit.SocialJackpotInstanceIds.MEGA_HOLDN_RESPIN_ID,
      ),
    );
  }
}

export class Slot330Bootstrapper extends Slot317BootstrapperBase {
  override addComponentsInternal() {
    super.addComponentsInternal();
    kit.SlotComponentsExtensions.replaceSocialJackpotComponentsWithDifferentName(
      this.bootstrapper,
      SLOT_317_MEGA_JACKPOT,
      SLOT_330_MEGA_JACKPOT,
    );
  }
}

export const machine: kit.Machine = { module: Slot330Module, bootstrapper: Slot330Bootstrapper };
