import { enumTools } from '#core/records/enumTools';

/** Steps of a machine's cheat. */
export enum MachineCheatStepType {
  ApplySpinCheatValue,
  DoSpin,
  ApplyUserSave,
  ApplySharedUserSave,
}
export const MachineCheatStepTypeTools = enumTools('MachineCheatStepType', MachineCheatStepType);
