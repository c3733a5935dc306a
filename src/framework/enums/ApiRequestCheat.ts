import { enumTools } from '#core/records/enumTools';

/** Cheats of a spin request. */
export enum ApiRequestCheat {
  NoCheat,
  CheatConfigFromDevice,
  ReplicationCheat,
  SkipFreeSpins,
}
export const ApiRequestCheatTools = enumTools('ApiRequestCheat', ApiRequestCheat);
