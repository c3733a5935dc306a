import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { GetUserInfoResponse } from '../../api/account/userInfo';
import type { GameInfoData } from './GameInfoData';

export interface ILobbyService {
  /** Also fills `IVezavManager`. With `refresh` the server is asked even when a recent answer is held. */
  getGamesInfoAsync(refresh?: boolean, token?: CancellationToken): Promise<GameInfoData>;
  /** The session always gets the user info; with `updateBalance` it gets coins and level too. */
  getUserInfoAsync(updateBalance?: boolean, token?: CancellationToken): Promise<GetUserInfoResponse>;
}
export const ILobbyService = service<ILobbyService>('ILobbyService');
