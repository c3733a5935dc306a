import { list } from '#core/records/fields';

export class MachineAvailabilityInfo {
  machineId = 0;
  machineAvailable = false;
  countdown = 0;
  spinsCount = 0;
}

/** A line of the pay table. */
export class SymbolCombination {
  symbols = list(Number);
  reward = 0;
  combinationType = 0;
  golden = false;
}
