import { enumTools } from '#core/records/enumTools';

/** What can be bought for a machine. */
export enum MachineFeatureType {
  Unknown,
  MachineFreeSpins,
  MaasMachineFeature,
}
export const MachineFeatureTypeTools = enumTools('MachineFeatureType', MachineFeatureType);
