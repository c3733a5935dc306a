import { SlotConfiguration } from '../../framework/core/config/SlotConfiguration';
import type { Machine } from '../../framework/core/game/Machine';
import { DovidoRorediConfigurationModule, Slot336Bootstrapper } from '../slot336/machine';

export class DerEdavSlotConfigurationModule extends DovidoRorediConfigurationModule {}

export const machine: Machine = {
  module: DerEdavSlotConfigurationModule,
  bootstrapper: Slot336Bootstrapper,
  configuration: new SlotConfiguration(908, DerEdavSlotConfigurationModule),
};
