import { enumTools } from '#core/records/enumTools';

export enum DragonRunDragonState {
  Sleepy,
  Angry,
  Furious,
}
export const DragonRunDragonStateTools = enumTools('DragonRunDragonState', DragonRunDragonState);
