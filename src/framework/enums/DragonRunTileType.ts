import { enumTools } from '#core/records/enumTools';

/** Tiles of the dragon run. */
export enum DragonRunTileType {
  /** It holds no reward. */
  OH_NO,
  REWARD,
}
export const DragonRunTileTypeTools = enumTools('DragonRunTileType', DragonRunTileType);
