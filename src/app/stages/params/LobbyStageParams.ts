import type { InAppMessage } from '#framework/api/inapp/InAppMessage';
import type { GetGamesInfoResponse } from '#framework/api/lobby/GetGamesInfoResponse';
import type { ILobbyPreloader } from '../IPreloader';
import type { IVipCenterDuringLoginController } from '../IVipCenterDuringLoginController';
import { RoomName } from './RoomName';
import { StageParams } from './StageParams';
import type { BackToLobbySlotStageResult } from './stageResults';

/** Where the lobby is scrolled to when it opens. */
export enum LobbyPositionSelector {
  /** The lobby opens where the player left it. */
  Previous,
  /** The lobby opens at `page`. */
  Page,
}

/** After a sign-in they hold what the preloader has read; on the way back from a machine, `backToLobbyResult`. */
export class LobbyStageParams extends StageParams {
  readonly userBonusesInfo: ILobbyPreloader['userBonusesInfo'] = [];
  readonly newUserBonusesInfo?: ILobbyPreloader['newUserBonusesInfo'];
  readonly inAppMessages: readonly InAppMessage[] = [];
  readonly gamesInfo?: GetGamesInfoResponse;
  readonly isNewUser: boolean = false;
  readonly isReturningUser: boolean = false;
  readonly positionSelector: LobbyPositionSelector = LobbyPositionSelector.Previous;
  readonly roomName: RoomName = RoomName.Lobby;
  /** Counted from 1. */
  readonly page: number = 1;
  backToLobbyResult?: BackToLobbySlotStageResult;
  vipCenterDuringLoginController?: IVipCenterDuringLoginController;

  constructor(values: Partial<Omit<LobbyStageParams, 'toString'>> = {}) {
    super();
    Object.assign(this, values);
  }

  static backFromMachine(result: BackToLobbySlotStageResult): LobbyStageParams {
    return new LobbyStageParams({ backToLobbyResult: result, isNewSession: result.isNewSession });
  }
}
