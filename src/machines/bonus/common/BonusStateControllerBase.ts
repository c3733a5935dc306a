import { ISlotRequestFacade } from '#app/stages/slot/ISlotRequestFacade';
import { ISlotIdStorage } from '#app/stages/slot/SlotIdStorage';
import { inject } from '#core/di/inject';
import type { RecordClass } from '#core/records/fields';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { BonusAction, type BonusLevelResponse } from '../../framework/net/api/bonusRecords';
import { IGameService } from '../../framework/net/api/GameService';
import { BonusGameConstants } from '../minigame/bonusAnswers';

/** Sends a game's choices until they are answered, and holds the latest answer, which tells the whole game so far. */
export abstract class BonusStateControllerBase<Answer extends BonusLevelResponse = BonusLevelResponse> {
  response!: Answer;
  /** The game was interrupted, and goes on where the server stands. */
  isRecovery = false;
  protected abstract readonly answerType: RecordClass<Answer>;
  private readonly gameService = inject(IGameService);
  private readonly requestFacade = inject(ISlotRequestFacade);
  private readonly machineId = inject(ISlotIdStorage).currentSlotId;

  get bonusState() {
    return this.response.bonusState;
  }

  get isGameOver() {
    return this.bonusState === BonusGameConstants.CLOSED_STATE;
  }

  get totalBet() {
    return this.response.totalbet;
  }

  get totalWin() {
    return this.response.totalWin;
  }

  get bonusWinSum() {
    return this.response.bonusWinSum;
  }

  get winType() {
    return this.response.winType;
  }

  async startAsync(token: CancellationToken, choice = 0) {
    await this.requestAsync(BonusAction.BonusGameStart, choice, token);
    this.isRecovery = this.bonusState === BonusGameConstants.RESTORED_STATE;
  }

  playAsync(choice: number, token: CancellationToken) {
    return this.requestAsync(BonusAction.BonusGameChoose, choice, token);
  }

  /** Spins are numbered, so that the server can tell a new one from one that is sent again. */
  spinAsync(token: CancellationToken) {
    return this.playAsync(this.response.userChoices.length, token);
  }

  private async requestAsync(action: BonusAction, choice: number, token: CancellationToken) {
    const call = (inner?: CancellationToken) =>
      this.gameService.bonusAsync(this.answerType, choice, this.machineId, action, undefined, inner);
    const response = await this.requestFacade.callAndRepeatWhileFails(call, token);
    token.throwIfCancellationRequested();
    this.response = response;
  }
}
