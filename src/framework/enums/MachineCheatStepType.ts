import { enumTools } from '#core/records/enumTools';

/** Steps of a machine's cheat. */
export enum MachineCheatStepType {
  ApplySpinCheatValue = 0,
  DoSpin = 1,
  ApplyUserSave = 2,
  ApplySharedUserSave = 3,
}
export const MachineCheatStepTypeTools = enumTools('MachineCheatStepType', MachineCheatStepType);
