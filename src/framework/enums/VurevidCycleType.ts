import { enumTools } from '#core/records/enumTools';

/** Cycles and runs of the team race. */
export enum VurevidCycleType {
  Unknown,
  Joint,
  Race,
}
export const VurevidCycleTypeTools = enumTools('VurevidCycleType', VurevidCycleType);
