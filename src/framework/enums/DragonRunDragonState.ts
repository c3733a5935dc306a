import { enumTools } from '#core/records/enumTools';

/** Moods of the dragon. */
export enum DragonRunDragonState {
  Sleepy,
  Angry,
  Furious,
}
export const DragonRunDragonStateTools = enumTools('DragonRunDragonState', DragonRunDragonState);
