import { enumTools } from '#core/records/enumTools';

/** Cheats of a spin request. */
export enum ApiRequestCheat {
  NoCheat = 0,
  CheatConfigFromDevice = 1,
  ReplicationCheat = 2,
  SkipFreeSpins = 3,
}
export const ApiRequestCheatTools = enumTools('ApiRequestCheat', ApiRequestCheat);
