import { ServerType } from '../../enums/ServerType';
import { get, post, restApi } from '../pipeline/restApi';
import { BoardMemoryGamePickResponse, MemoryBoardGameInfoDto } from './memoryBoardRecords';

export class BoardMemoryGamePickRequest {
  constructor(
    readonly position: number,
    readonly boardId: number,
    /** A pick that is sent again under the same id is booked once. */
    readonly requestGUID?: string,
  ) {}
}

export class BoardMemoryGameApi extends restApi(ServerType.BoardMemoryGame, {
  getGameInfoAsync: get('{gameId}/info', MemoryBoardGameInfoDto, (gameId: number) => ({ gameId })),
  pickAsync: post(
    '{gameId}/pick',
    BoardMemoryGamePickResponse,
    (gameId: number, position: number, boardId: number, requestGUID?: string) =>
      Object.assign(new BoardMemoryGamePickRequest(position, boardId, requestGUID), { gameId }),
  ),
}) {}
export { BoardMemoryGameApi as IBoardMemoryGameApi };
