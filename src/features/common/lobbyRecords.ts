/** The status of the always-win machine. */
export class AwmMachineStatus {
  readonly machineId: number;
  readonly machineAvailable: boolean;
  readonly spinsCount: number;
  readonly countdown: number;

  constructor({
    machineId = 0,
    machineAvailable = false,
    spinsCount = 0,
    countdown = 0,
  }: Partial<AwmMachineStatus> = {}) {
    this.machineId = machineId;
    this.machineAvailable = machineAvailable;
    this.spinsCount = spinsCount;
    this.countdown = countdown;
  }
}
