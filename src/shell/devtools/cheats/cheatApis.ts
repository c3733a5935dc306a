import { enumOf, int, json, list } from '#core/records/fields';
import { get, nothing, post, restApi } from '#framework/api/pipeline/restApi';
import { MachineCheatStepType, MachineCheatStepTypeTools } from '#framework/enums/MachineCheatStepType';
import {
  type CheatSupportedService,
  CheatSupportedServiceTools,
  ScfCheatInfo,
  SlotCheatConfig,
} from '#framework/services/cheats/cheatRecords';

export class MachineCheatStep {
  constructor(
    public stepType = enumOf(MachineCheatStepTypeTools, MachineCheatStepType.DoSpin),
    public stepValue = json(),
  ) {}
}

export class MachineCheatSaveStepValue {
  machineId = int();
  cheatValue = json();
}

export class SavedMachineState {
  cheatSteps = list(MachineCheatStep, []);
}

const update = (path: string) =>
  post(path, nothing, (machineId: number, value: unknown) => ({ machineId, value: JSON.stringify(value) }));

/** The states of machines that testers have saved on the server, and the icons that a spin may be told to show. */
export class MachineCheatService extends restApi('MachineCheats', {
  getCheatTableAsync: get(SlotCheatConfig.RESOURCE_NAME, json.any, (machineId: number) => ({ machineId })),
  getStatesAsync: get('states', list.of(String), (machineId: number) => ({ machineId })),
  getStateAsync: get('state', SavedMachineState, (machineId: number, name: string) => ({ machineId, name })),
  updateStateAsync: update('update-state'),
  updateSharedStateAsync: update('update-shared-state'),
}) {}
export { MachineCheatService as IMachineCheatService };

/** The cheats that the game's servers offer for a machine. */
export class ServerCheatService extends restApi('ServerCheats', {
  getServiceCheatsAsync: get('cheats', list.of(ScfCheatInfo), (service: CheatSupportedService, machineId: string) => ({
    service: CheatSupportedServiceTools.toText(service),
    machineId,
  })),
  activateAsync: post('activate', nothing, (machineId: number, name: string) => ({ machineId, name })),
}) {}

export class UserStateCheatValues {
  constructor(
    readonly userLevel = 0,
    readonly addUserBalance = 0,
  ) {}
}

export class UserCheatApi extends restApi('UserCheats', {
  changeStateAsync: post('state', nothing, ({ userLevel, addUserBalance }: UserStateCheatValues) => ({
    userLevel,
    addUserBalance,
  })),
  switchFeatureAsync: post('feature', nothing, (feature: string, isOn: boolean) => ({ feature, isOn })),
  removeUserAsync: post('remove', nothing),
}) {}
