import { type BoardGameType, BoardGameTypeTools } from '../../enums/BoardGameType';
import { ServerType } from '../../enums/ServerType';
import { get, orNone, restApi } from '../pipeline/restApi';
import { BoardGameProgress } from './BoardGameProgress';

export class BoardGameTriggersApi extends restApi(ServerType.BoardGameTrigger, {
  getProgress: orNone(
    get('client/progress/{type}', BoardGameProgress, (type: BoardGameType) => ({
      type: BoardGameTypeTools.toText(type),
    })),
  ),
}) {}
export { BoardGameTriggersApi as IBoardGameTriggersApi };
