import { enumTools } from '#core/records/enumTools';

/** Games with a pass. */
export enum GamePassGameType {
  Pet,
  Quest,
}
export const GamePassGameTypeTools = enumTools('GamePassGameType', GamePassGameType);
