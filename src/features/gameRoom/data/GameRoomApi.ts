import { list } from '#core/records/fields';
import { get, restApi } from '#framework/api/pipeline/restApi';
import { ArcadeGameInfo, TokensBalanceInfo } from './gameRoomRecords';

export class GameRoomApi extends restApi('GameRoom', {
  getAvailableGamesAsync: get('available-games', list.of(ArcadeGameInfo)),
  getTokensBalanceAsync: get('tokens-balance', TokensBalanceInfo),
}) {}
