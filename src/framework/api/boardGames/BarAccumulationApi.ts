import { type BoardGameType, BoardGameTypeTools } from '../core/BoardGameType';
import { get, orNone, restApi } from '../core/restApi';
import { ServerType } from '../core/ServerType';
import { BoardGameProgress } from './BoardGameProgress';

export class BarAccumulationApi extends restApi(ServerType.BarAccumulation, {
  getProgressAsync: orNone(
    get('progress/{type}', BoardGameProgress, (type: BoardGameType) => ({ type: BoardGameTypeTools.toText(type) })),
  ),
}) {}
export { BarAccumulationApi as IBarAccumulationApi };
