import { enumTools } from '#core/records/enumTools';
import { enumOf, list } from '#core/records/fields';
import { ServerType } from '../../enums/ServerType';
import { get, restApi } from '../pipeline/restApi';
import { ElibilityBet } from './betRecords';

export enum MachineFeatureStatus {
  Unknown = 0,
  New = 1,
  Activated = 2,
  Finished = 3,
}
export const MachineFeatureStatusTools = enumTools('MachineFeatureStatus', MachineFeatureStatus);

export class PowerPlaySpinsReward {
  machineId = 0;
  status = enumOf(MachineFeatureStatusTools, MachineFeatureStatus.Unknown);
}

export class PowerPlaySkuRewardResult {
  machineId = 0;
  /** How full the spin button is, in percent. */
  liquid = 0;
  spinsLeft = 0;
  /** The bets of the package; without any, no power play runs on the machine. */
  bets = list(ElibilityBet, []);
  /** The player's packages, of all machines. */
  powerPlaySpinsRewards = list(PowerPlaySpinsReward, []);
}

export class PowerPlayApi extends restApi(ServerType.MaasMachine, {
  getPowerPlayInfo: get('{+machinePath}/power-spin-info', PowerPlaySkuRewardResult, (machinePath: string) => ({
    machinePath,
  })),
}) {}
export { PowerPlayApi as IPowerPlayApi };
