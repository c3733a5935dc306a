import { enumTools } from '#core/records/enumTools';

export enum TileMapType {
  DedeZezoTreasureMap = 1,
}
export const TileMapTypeTools = enumTools('TileMapType', TileMapType);
