import type { Machine } from '../../framework/core/game/Machine';
import { StandardSlotBootstrapper } from '../common/assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../common/assembly/StandardSlotModule';

export class Slot900Module extends StandardSlotModule {}

export class Slot900Bootstrapper extends StandardSlotBootstrapper {}

/** The demo machine, which has nothing that other machines lack. */
export const machine: Machine = { module: Slot900Module, bootstrapper: Slot900Bootstrapper };
