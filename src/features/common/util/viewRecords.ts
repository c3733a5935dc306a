import type { PowerPlaySpinsReward } from '#framework/api/slots/PowerPlayApi';

/** The player's packages of power play have changed. */
export class MaasMachinePowerPlaySpinsUpdateEvent {
  constructor(
    public machineId = 0,
    public powerPlaySpinsRewards: readonly PowerPlaySpinsReward[] = [],
  ) {}
}
