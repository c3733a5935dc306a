import { enumTools } from '#core/records/enumTools';

/** Always-win machines. */
export enum AwmMachine {
  Collectibles = 1,
}
export const AwmMachineTools = enumTools('AwmMachine', AwmMachine);
