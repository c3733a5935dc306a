import type { InAppMessage } from '#framework/api/inapp/InAppMessage';
import type { GetGamesInfoResponse } from '#framework/api/lobby/GetGamesInfoResponse';
import type { ILobbyPreloader } from '../IPreloader';
import type { IVipCenterDuringLoginController } from '../IVipCenterDuringLoginController';
import { RoomName } from './RoomName';
import { StageParams } from './StageParams';
import type { BackToLobbySlotStageResult } from './stageResults';

/** Where the lobby is scrolled to when it opens. */
export enum LobbyPositionSelector {
  /** Where the player left it. */
  Previous,
  /** The lobby opens at `page`. */
  Page,
}

/** After a sign-in they hold what the preloader has read; on the way back from a machine, `backToLobbyResult`. */
export class LobbyStageParams extends StageParams {
  constructor(
    readonly userBonusesInfo: ILobbyPreloader['userBonusesInfo'] = [],
    readonly inAppMessages: readonly InAppMessage[] = [],
    readonly gamesInfo?: GetGamesInfoResponse,
    readonly isNewUser = false,
    readonly isReturningUser = false,
    readonly positionSelector = LobbyPositionSelector.Previous,
    readonly roomName = RoomName.Lobby,
    /** Counted from 1. */
    readonly page = 1,
    public backToLobbyResult?: BackToLobbySlotStageResult,
    readonly newUserBonusesInfo?: ILobbyPreloader['newUserBonusesInfo'],
    isNewSession = false,
    public vipCenterDuringLoginController?: IVipCenterDuringLoginController,
  ) {
    super(isNewSession);
  }

  static backFromMachine(result: BackToLobbySlotStageResult): LobbyStageParams {
    return Object.assign(new LobbyStageParams(), { backToLobbyResult: result, isNewSession: result.isNewSession });
  }
}
