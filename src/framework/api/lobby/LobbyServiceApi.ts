import { list } from '#core/records/fields';
import { get, restApi } from '../pipeline/restApi';
import { GameResponseDto } from './gamePackages';
import { GetGamesInfoResponse } from './GetGamesInfoResponse';

export class LobbyServiceApi extends restApi('Lobby', {
  getGamesInfoAsync: get('games-info', GetGamesInfoResponse, { isRetryAllowed: true }),
  getGamePackages: get('game-packages', list.of(GameResponseDto), (ids: readonly number[]) => ({ ids })),
}) {}
export { LobbyServiceApi as ILobbyServiceApi };
