import { ServerType } from '../../enums/ServerType';
import { get, post, restApi } from '../pipeline/restApi';
import { BoardMemoryGamePickResponse, MemoryBoardGameInfoDto } from './memoryBoardRecords';

export class BoardMemoryGamePickRequest {
  constructor(
    readonly position: number,
    readonly boardId: number,
  ) {}
}

export class BoardMemoryGameApi extends restApi(ServerType.BoardMemoryGame, {
  getGameInfoAsync: get('{gameId}/info', MemoryBoardGameInfoDto, (gameId: number) => ({ gameId })),
  pickAsync: post('{gameId}/pick', BoardMemoryGamePickResponse, (gameId: number, position: number, boardId: number) =>
    Object.assign(new BoardMemoryGamePickRequest(position, boardId), { gameId }),
  ),
}) {}
export { BoardMemoryGameApi as IBoardMemoryGameApi };
