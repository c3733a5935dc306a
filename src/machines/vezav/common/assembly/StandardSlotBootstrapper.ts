import { SlotBootstrapperBase } from './SlotBootstrapperBase';

/** The list of most machines: four components show the spins, in place of an action plan. */
export class StandardSlotBootstrapper extends SlotBootstrapperBase {}

export class ClassicSlotBootstrapper extends StandardSlotBootstrapper {}
