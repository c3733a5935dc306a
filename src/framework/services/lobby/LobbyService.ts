import { IEventPublisher } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { withCancellation } from '#core/tasks/tasks';
import { ILobbyServiceApi } from '../../api/lobby/LobbyServiceApi';
import { IUserInfoApi } from '../../api/lobby/UserInfoApi';
import { IGameSession } from '../session/IGameSession';
import { GameInfoData, GamesInfoReceivedEvent } from './GameInfoData';
import type { ILobbyService } from './ILobbyService';

export class LobbyService implements ILobbyService {
  private readonly eventAggregator = inject(IEventPublisher);
  private readonly userInfoApi = inject(IUserInfoApi);
  private readonly lobbyServiceApi = inject(ILobbyServiceApi);
  private readonly gameSession = inject(IGameSession);
  // Requests are numbered, so that an answer that was overtaken does not bring an old balance or list back.
  private lastAsked = 0;
  private lastBalance = 0;
  private lastGames = 0;

  getGamesInfoAsync(_refresh = false, token?: CancellationToken) {
    return withCancellation(this.getGamesInfoInternalAsync(), token);
  }
  async getUserInfoAsync(updateBalance = false, token?: CancellationToken) {
    const number = ++this.lastAsked;
    const player = this.gameSession.sessionInfo?.userDbId;
    const response = await this.userInfoApi.getUserInfoAsync(token);
    if (player !== this.gameSession.sessionInfo?.userDbId || number < this.lastBalance) return response;
    if (updateBalance) {
      this.lastBalance = number;
      this.gameSession.updateData(response.userLevel, response.userStatus);
    }
    if (response.userInfo) this.gameSession.updateUserInfo(response.userInfo);
    return response;
  }

  protected async getGamesInfoInternalAsync(): Promise<GameInfoData> {
    const number = ++this.lastAsked;
    const player = this.gameSession.sessionInfo?.userDbId;
    const gamesInfo = new GameInfoData(await this.lobbyServiceApi.getGamesInfoAsync());
    if (player !== this.gameSession.sessionInfo?.userDbId || number < this.lastGames) return gamesInfo;
    this.lastGames = number;
    this.eventAggregator.sendMessage(new GamesInfoReceivedEvent(gamesInfo));
    return gamesInfo;
  }
}
