import { LobbyStage } from '../../lobby/LobbyStage';
import { PreLobbyLoginStage } from '../../login/PreLobbyLoginStage';
import { TransitionBase } from './TransitionBase';

export class LoadingToLobbyTransition extends TransitionBase<PreLobbyLoginStage, LobbyStage> {
  readonly stageFrom = this.stage(PreLobbyLoginStage);
  readonly stageTo = this.stage(LobbyStage);

  override onPrepareTransitionAsync(loading: PreLobbyLoginStage) {
    return loading.playLoadingOutroAsync();
  }

  override async onTransition(_loading: PreLobbyLoginStage, lobby: LobbyStage) {
    lobby.setIsBackToLobby();
    await lobby.showQlmPopups();
  }
}
