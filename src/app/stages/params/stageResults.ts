import type { IPreloader } from '../IPreloader';
import type { IVipCenterDuringLoginController } from '../IVipCenterDuringLoginController';
import type { StandaloneFeature } from './FeatureStageParams';
import { PreLobbyMode, ReloginTarget } from './PreLobbyMode';
import { RoomName } from './RoomName';
import type { SlotStageParams } from './SlotStageParams';
import { StageResultBase } from './StageResultBase';
import type { StageTarget } from './targets';

// What a stage completes with tells the stage manager where to go.

/** Leads to the login stage: the player changes the account, or the session has ended. */
export class PreLobbyStageResult extends StageResultBase {
  constructor(
    readonly preLobbyMode = PreLobbyMode.ApplicationStart,
    readonly reloginTarget = ReloginTarget.Lobby,
  ) {
    super();
  }
}

/** The player is signed in, and the preloader has read what the target needs. */
export class PreLobbyLoginStageResult extends StageResultBase {
  isNewUser = false;
  isReturningUser = false;
  vipCenterDuringLoginController: IVipCenterDuringLoginController | undefined;
  standaloneFeature: StandaloneFeature | undefined;
  /** A machine opens in the place of the lobby. */
  shouldRedirectToGame = false;

  constructor(
    readonly target: StageTarget,
    readonly preloader: IPreloader,
  ) {
    super();
  }
}

export class OpenSlotStageResult extends StageResultBase {
  constructor(readonly parameters: SlotStageParams) {
    super();
  }
}

/** Leads to the lobby, into the named room or else that of the machine. */
export class BackToLobbySlotStageResult extends StageResultBase {
  constructor(
    public roomName = RoomName.None,
    public roomIdForGame = 0,
    /** No lobby has been shown since the sign-in. */
    public isNewSession = false,
  ) {
    super();
  }
}

/** The end of a machine's stage. */
export class SlotStageResult extends StageResultBase {
  constructor(readonly backToLobby: BackToLobbySlotStageResult) {
    super();
  }
}
