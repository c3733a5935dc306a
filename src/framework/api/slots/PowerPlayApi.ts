import { enumTools } from '../../../core/records/enumTools';
import { enumOf, list } from '../../../core/records/fields';
import { get, restApi } from '../core/restApi';
import { ServerType } from '../core/ServerType';

export enum MachineFeatureStatus {
  Unknown,
  New,
  Activated,
  Finished,
}
export const MachineFeatureStatusTools = enumTools('MachineFeatureStatus', MachineFeatureStatus);

export class PowerPlaySpinsReward {
  machineId = 0;
  status = enumOf(MachineFeatureStatusTools, MachineFeatureStatus.Unknown);
  spinAmount = 0;
  betValue = 0;
}

export class PowerPlaySkuRewardResult {
  machineId = 0;
  powerPlaySpinsRewards = list(PowerPlaySpinsReward, []);
}

export class PowerPlayApi extends restApi(ServerType.MaasMachine, {
  getPowerPlayInfo: get('{+machinePath}/power-spin-info', PowerPlaySkuRewardResult, (machinePath: string) => ({
    machinePath,
  })),
}) {}
export { PowerPlayApi as IPowerPlayApi };
