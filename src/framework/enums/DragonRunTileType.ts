import { enumTools } from '#core/records/enumTools';

/** Tiles of the dragon run. */
export enum DragonRunTileType {
  OH_NO,
}
export const DragonRunTileTypeTools = enumTools('DragonRunTileType', DragonRunTileType);
