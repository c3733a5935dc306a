import * as kit from '../../kit';
import { Slot343BootstrapperBase, Slot343Module } from '../slot343/machine';

export class Slot372Module extends Slot343Module {
  protected override readonly socialJackpot = kit.SocialJackpotConstants.SLOT_372_SUPER_JACKPOT;
}

export class Slot372Bootstrapper extends Slot343BootstrapperBase {
  override addComponentsInternal() {
    super.addComponentsInternal();
    const { SLOT_343_SUPER_JACKPOT, SLOT_372_SUPER_JACKPOT } = kit.SocialJackpotConstants;
    kit.SlotComponentsExtensions.replaceSocialJackpotComponentsWithDifferentName(
      this.bootstrapper,
      SLOT_343_SUPER_JACKPOT,
      SLOT_372_SUPER_JACKPOT,
    );
  }
}

export const machine: kit.Machine = { module: Slot372Module, bootstrapper: Slot372Bootstrapper };
