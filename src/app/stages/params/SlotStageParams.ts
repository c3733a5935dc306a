import type { GameSubType } from '#framework/api/lobby/GameSubType';
import { StageParams } from './StageParams';

export class SlotStageParams extends StageParams {
  constructor(
    readonly gameInfo: GameSubType,
    readonly initialTotalBet = 0,
    isNewSession = false,
    /** The machine opens straight from the login screen. */
    readonly skippedLobby = false,
    readonly isNewUser = false,
  ) {
    super(isNewSession);
  }

  override toString() {
    return `GameInfo: ${this.gameInfo.gameSubTypeId}`;
  }
}
