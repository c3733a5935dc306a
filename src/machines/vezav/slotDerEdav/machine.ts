import * as kit from '../../kit';
import { DovidoRorediConfigurationModule, Slot336Bootstrapper } from '../slot336/machine';

export class DerEdavSlotConfigurationModule extends DovidoRorediConfigurationModule {}

export const machine: kit.Machine = {
  module: DerEdavSlotConfigurationModule,
  bootstrapper: Slot336Bootstrapper,
  configuration: new kit.SlotConfiguration(908, DerEdavSlotConfigurationModule),
};
