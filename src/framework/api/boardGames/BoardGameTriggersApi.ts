import { type BoardGameType, BoardGameTypeTools } from '../core/BoardGameType';
import { get, orNone, restApi } from '../core/restApi';
import { ServerType } from '../core/ServerType';
import { BoardGameProgress } from './BoardGameProgress';

export class BoardGameTriggersApi extends restApi(ServerType.BoardGameTrigger, {
  getProgress: orNone(
    get('client/progress/{type}', BoardGameProgress, (type: BoardGameType) => ({
      type: BoardGameTypeTools.toText(type),
    })),
  ),
}) {}
export { BoardGameTriggersApi as IBoardGameTriggersApi };
