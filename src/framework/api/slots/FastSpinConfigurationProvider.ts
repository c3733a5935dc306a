import { FastSpinConfiguration } from '../assets/machineItems';

const defaults = { spinSpeedMultiplier: 4, winBoxDisplayDuration: 150, idleAnimationInterval: 3000 };

/** The pace of each machine in its fast mode. */
export class FastSpinConfigurationProvider {
  private byMachineId: ReadonlyMap<number, FastSpinConfiguration> = new Map();

  setConfiguration(byMachineId: ReadonlyMap<number, FastSpinConfiguration>) {
    this.byMachineId = byMachineId;
  }

  getFastSpinConfig(machineId: number): FastSpinConfiguration {
    return this.byMachineId.get(machineId) ?? Object.assign(new FastSpinConfiguration(), defaults);
  }
}
export { FastSpinConfigurationProvider as IFastSpinConfigurationProvider };
