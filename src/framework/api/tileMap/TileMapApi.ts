import { ServerType } from '../../enums/ServerType';
import { post, restApi } from '../pipeline/restApi';
import { TileMap } from './TileMap';

export class TileMapResetRequest {
  constructor(
    readonly requestId: string,
    readonly mapTypeId: number,
  ) {}
}

export class TileMapApi extends restApi(ServerType.SlotMap, {
  resetAsync: post(
    'map/reset',
    TileMap,
    (requestId: string, mapTypeId: number) => new TileMapResetRequest(requestId, mapTypeId),
  ),
}) {}
export { TileMapApi as ITileMapApi };
