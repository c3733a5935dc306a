import { inject } from '#core/di/inject';
import { int, type RecordClass } from '#core/records/fields';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ExternalBonusGameType } from '#framework/enums/ExternalBonusGameType';
import { BonusPrizeMessagesResponse } from '../../framework/net/api/bonusRecords';
import { BonusGameControllerBase, bonusModule } from '../common/BonusGameControllerBase';
import { BonusJackpotPopupController } from '../common/bonusPopups';
import { BonusStateControllerBase } from '../common/BonusStateControllerBase';
import { BonusPrizeMessage, wordsOfPrize } from '../common/prizeMessages';
import { Slot283BonusScreenLoadedEvent } from '../common/wheelMotion';
import type { ExternalBonusGame } from '../external/ExternalBonusGame';
import { Bonus326BonusGameScreen } from './Bonus326BonusGameScreen';
import { Bonus326WheelConfig } from './Bonus326WheelConfig';

export class Bonus326PrizeMessage extends BonusPrizeMessage {
  /** The wheel that the prize opens. */
  bonusId = int();
}
/** Its `bonusLevel` is the id of the wheel in play, and its `userSelection` that of the won item. */
export class Bonus326BonusResponse extends BonusPrizeMessagesResponse {
  bonusUniqeId = int();
  respinCount = int();

  getWheelBonusPrizeMessages<T extends object>(type: RecordClass<T>) {
    return this.getBonusPrizeMessages(type);
  }
}

export class Bonus326StateController extends BonusStateControllerBase<Bonus326BonusResponse> {
  protected readonly answerType = Bonus326BonusResponse;

  get bonusId() {
    return this.response.bonusLevel;
  }
  get wheelBonusWonId() {
    return this.response.userSelection;
  }
  get choise() {
    return this.getPrize(this.wheelBonusWonId).bonusId
      ? Bonus326WheelConfig.WHEEL_BONUS_PRIZE_ID
      : this.wheelBonusWonId;
  }
  getPrize(itemId: number) {
    const prize = this.response.getWheelBonusPrizeMessages(Bonus326PrizeMessage).find(({ id }) => id === itemId);
    if (!prize) throw new RangeError(`The wheel has no prize ${itemId}`);
    return prize;
  }
  getBonusStartResponseAsync(wonId: string, token: CancellationToken) {
    return this.startAsync(token, Number(wonId));
  }
  getBonusSpinResponseAsync(bonusId: number, token: CancellationToken) {
    return this.playAsync(bonusId, token);
  }
}

export class Bonus326WheelDataProvider {
  private readonly wheelConfig = inject(Bonus326WheelConfig);

  getActiveWheelConfig(wheelId: number) {
    const wheel = this.wheelConfig.slot326WheelsList.find((one) => one.wheelId === wheelId);
    if (!wheel) throw new RangeError(`The bonus has no wheel ${wheelId}`);
    return wheel;
  }
}

/** One prize of the blue wheel opens the purple one, and one of that the green one. */
export class Bonus326BonusProcessController extends BonusGameControllerBase<Bonus326BonusGameScreen> {
  isJpPopupShown = false;
  protected readonly stateController = inject(Bonus326StateController);
  protected readonly screenType = Bonus326BonusGameScreen;
  private readonly config = inject(Bonus326WheelConfig);
  private readonly wheels = inject(Bonus326WheelDataProvider);
  private isFirstRoundFinished = false;

  protected async performBonusAsync() {
    const { view, stateController: state, stopToken: token } = this;
    this.isJpPopupShown = false;
    this.eventAggregator.sendMessage(new Slot283BonusScreenLoadedEvent());
    await this.spinAsync();
    if (state.choise === Bonus326WheelConfig.WHEEL_BONUS_PRIZE_ID && !state.response.respinCount) {
      this.isFirstRoundFinished = true;
      await state.getBonusStartResponseAsync(String(state.wheelBonusWonId), token);
      await view.swapWheelsAsync(state.bonusId, token);
      await this.performBonusAsync();
    }
    if (this.isJpPopupShown) return;
    this.isJpPopupShown = Bonus326WheelConfig.JP_PRIZES.includes(state.wheelBonusWonId);
    const { jackpotId: jackpot, value: amount } = state.getPrize(state.wheelBonusWonId);
    if (this.isJpPopupShown) await this.showPopupAsync(BonusJackpotPopupController, { jackpot, amount });
    else this.bonusGameData.rewardCoins = state.totalWin;
  }

  private async spinAsync() {
    const { view, stateController: state, stopToken: token } = this;
    const { name, itemIds } = this.wheels.getActiveWheelConfig(state.bonusId);
    const wheel = view.createWheel(
      itemIds.map((id) => [id, this.wordsOf(id)] as const),
      this.config,
    );
    view.setInitialState(state.bonusId);
    view.setHint(`Spin the ${name.toLowerCase()} wheel!`);
    if (!this.isFirstRoundFinished) await view.showPrizeAsync(name, token);
    await view.waitForSpinAsync(token);
    wheel.startRotating(token);
    await state.getBonusSpinResponseAsync(state.bonusId, token);
    await wheel.rotateToItemAsync(wheel.getSectorId(state.wheelBonusWonId), token);
    view.setWinText(state.bonusWinSum);
    await view.showPrizeAsync(this.wordsOf(state.wheelBonusWonId), this.disposeToken);
  }
  private wordsOf(itemId: number) {
    const prize = this.stateController.getPrize(itemId);
    return prize.bonusId ? this.wheels.getActiveWheelConfig(prize.bonusId).name : wordsOfPrize(prize);
  }
}

export class WheelBonus326Module extends bonusModule(Bonus326BonusProcessController) {}
export const wheelBonus326: ExternalBonusGame = {
  type: ExternalBonusGameType.VazavuWheelBonus,
  module: WheelBonus326Module,
};
