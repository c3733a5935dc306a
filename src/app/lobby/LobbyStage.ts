import { GameStageBase } from '../stages/GameStageBase';
import type { LobbyStageParams } from '../stages/LobbyStageParams';

export class LobbyStage extends GameStageBase<LobbyStageParams> {
  setIsBackToLobby() {}
  async showQlmPopups() {}
}
