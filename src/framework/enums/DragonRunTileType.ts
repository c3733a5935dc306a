import { enumTools } from '#core/records/enumTools';

export enum DragonRunTileType {
  /** It holds no reward. */
  OH_NO,
  REWARD,
}
export const DragonRunTileTypeTools = enumTools('DragonRunTileType', DragonRunTileType);
