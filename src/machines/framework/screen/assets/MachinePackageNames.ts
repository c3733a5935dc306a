import {
  DefaultResourceNameConvention,
  MultiEngineResourceNameConvention,
} from '../../core/config/resourceConventions';

/** The phones have a package of their own for a machine that stands upright there. */
export class PortraitResourceNameConvention extends MultiEngineResourceNameConvention {
  constructor(private readonly isWeb: boolean) {
    super();
  }

  override getMachinePackageName(machineId: number) {
    return super.getMachinePackageName(machineId) + (this.isWeb ? '' : '_portrait');
  }
}

const portraitMachineId = 321;
const conventionOf = (machineId: number, isWeb: boolean) =>
  machineId === portraitMachineId ? new PortraitResourceNameConvention(isWeb) : new DefaultResourceNameConvention();

export class MachinePackageNames {
  static toMachinePackageName(machineId: number, isWeb = true) {
    return conventionOf(machineId, isWeb).getMachinePackageName(machineId);
  }

  static toCommonMachinePackageName(machineId: number, isWeb = true) {
    return conventionOf(machineId, isWeb).getCommonMachinePackageName(machineId);
  }
}
