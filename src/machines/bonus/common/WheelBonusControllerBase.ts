import { BonusPrizeType } from '#framework/enums/BonusPrizeType';
import { WheelSpinConfig, WheelSpinPhaseBuilder } from '../../framework/components/wheels/wheelPhases';
import { BonusGameControllerBase } from './BonusGameControllerBase';
import { BonusJackpotPopupController } from './bonusPopups';
import { type BonusPrizeMessage, type PrizesStateController, wordsOfPrize } from './prizeMessages';
import type { WheelBonusScreen } from './WheelBonusScreen';
import type { BonusWheelProcessController } from './wheelMotion';

/** A game of one spin, whose wheel shows the prizes of the server's answer. */
export abstract class WheelBonusControllerBase extends BonusGameControllerBase<WheelBonusScreen> {
  protected abstract override readonly stateController: PrizesStateController;
  protected readonly wheelConfig = new WheelSpinConfig();
  protected readonly phaseBuilder = new WheelSpinPhaseBuilder();

  protected async performBonusAsync() {
    const { view, stateController: state, stopToken: token } = this;
    const items = this.getSectorPrizes().map((prize) => [prize.id, wordsOfPrize(prize)] as const);
    const wheel = view.createWheel(items, this.wheelConfig, this.phaseBuilder);
    view.setHint('Spin the wheel!');
    await this.showIntroAsync();
    await view.waitForSpinAsync(token);
    view.setHint('');
    wheel.startRotating(token);
    await state.spinAsync(token);
    await this.stopWheelAsync(wheel, wheel.getSectorId(state.wonPrize.id));
    view.setWinText(state.totalWin);
    await view.showPrizeAsync(wordsOfPrize(state.wonPrize), token);
    await this.showWinAsync(state.wonPrize);
    const { type, jackpotId } = state.wonPrize;
    if (type === BonusPrizeType.JACKPOT) this.bonusGameData.wonJackpots.push(jackpotId);
  }

  protected getSectorPrizes() {
    return this.stateController.prizes;
  }

  protected async showIntroAsync() {}

  protected stopWheelAsync(wheel: BonusWheelProcessController, sectorId: number) {
    return wheel.rotateToItemAsync(sectorId, this.stopToken);
  }

  protected async showWinAsync({ type, jackpotId, value }: BonusPrizeMessage) {
    if (type === BonusPrizeType.JACKPOT) {
      await this.showPopupAsync(BonusJackpotPopupController, { jackpot: jackpotId, amount: value });
    } else if (type === BonusPrizeType.FREE_SPINS) {
      this.bonusGameData.freeSpinsCount = value;
    } else {
      this.bonusGameData.rewardCoins = value;
    }
  }
}
