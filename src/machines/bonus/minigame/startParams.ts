import { service } from '#core/di/service';
import type { SpinResponse } from '../../framework/core/answers/SpinResponse';

/** Names one of the bonuses of a machine. */
export class ProgressiveBonus {
  constructor(
    readonly gameSubTypeId: number,
    readonly bonusId: number,
  ) {}
}

export class MinigameStartParams {
  progressiveBonus = new ProgressiveBonus(0, 0);
  /** Which of the machine's mini-games is played. */
  startRound = 0;
  /** The game's backdrop hides the machine, which is otherwise only dimmed. */
  clearScreen = true;
  showFooter = true;
}

export class BonusLobbyMinigameStartParams extends MinigameStartParams {
  userLevel = 0;
  bonusLobbyInfo: object | undefined;
  /** 0 to 2 name the sub-game that was left unfinished. */
  restoreSubGameId = 0;
}

export interface IBonusStartParamsProvider {
  /** A negative `index` stands for the bonus that the answer names. */
  getStartParams(response: SpinResponse, index?: number): MinigameStartParams;
}
export const IBonusStartParamsProvider = service<IBonusStartParamsProvider>('IBonusStartParamsProvider');
