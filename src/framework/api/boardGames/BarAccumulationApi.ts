import { type BoardGameType, BoardGameTypeTools } from '../../enums/BoardGameType';
import { ServerType } from '../../enums/ServerType';
import { get, orNone, restApi } from '../pipeline/restApi';
import { BoardGameProgress } from './BoardGameProgress';

export class BarAccumulationApi extends restApi(ServerType.BarAccumulation, {
  getProgressAsync: orNone(
    get('progress/{type}', BoardGameProgress, (type: BoardGameType) => ({ type: BoardGameTypeTools.toText(type) })),
  ),
}) {}
export { BarAccumulationApi as IBarAccumulationApi };
