import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { int, list } from '#core/records/fields';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { delay, whenAll } from '#core/tasks/tasks';
import { ExternalBonusGameType } from '#framework/enums/ExternalBonusGameType';
import type { NamedJackpot } from '../../framework/components/jackpots/NamedJackpot';
import { BonusLevelResponse } from '../../framework/net/api/bonusRecords';
import { BonusGameControllerBase, bonusModule } from '../common/BonusGameControllerBase';
import { BonusJackpotPopupController, BonusTotalWinPopupController, jackpotName } from '../common/bonusPopups';
import { shortened } from '../common/BonusScreen';
import { BonusStateControllerBase } from '../common/BonusStateControllerBase';
import { WheelBonusScreen } from '../common/WheelBonusScreen';
import { type BonusWheelProcessController, Slot283BonusScreenLoadedEvent } from '../common/wheelMotion';
import type { ExternalBonusGame } from '../external/ExternalBonusGame';
import { BonusGameConstants } from '../minigame/bonusAnswers';
import { bonus283Scene } from './Bonus283.scene';
import {
  Bonus283CoinsPrize,
  Bonus283JackpotPrize,
  type Bonus283Wheel,
  Bonus283WheelConfig,
  type Bonus283WheelPrize,
  WheelItemType,
} from './Bonus283WheelConfig';

/** Its `icons` are the positions under the pointers, its `values` their coins, and `bonusLevel` is that of the next spin. */
export class Bonus283BonusResponse extends BonusLevelResponse {
  initialLevelUpdate = false;
  initialLevel = int();
  pointerUpdated = false;
  initialPointersCount = int();
  jackpotAmounts = list(Number, []);
}
export class Bonus283JackpotWinEvent {
  constructor(readonly jackpotType: NamedJackpot) {}
}

export class Bonus283StateController extends BonusStateControllerBase<Bonus283BonusResponse> {
  protected readonly answerType = Bonus283BonusResponse;

  get spinLevel() {
    return this.response.bonusLevel;
  }
}

export class Bonus283WheelDataProvider {
  private readonly config = inject(Bonus283WheelConfig);

  getActiveWheelConfig(level: number) {
    const wheel = this.config.slot283WheelsList[level];
    if (!wheel) throw new RangeError(`The bonus has no wheel of level ${level}`);
    return wheel;
  }
  isCoinSector({ prizes }: Bonus283Wheel, position: number) {
    return prizes[position]?.wheeItemType === WheelItemType.Coins;
  }
  isJackpotSector({ prizes }: Bonus283Wheel, position: number) {
    return prizes[position]?.wheeItemType === WheelItemType.Jackpot;
  }
}

export class Bonus283BonusGameScreen extends ui(WheelBonusScreen, bonus283Scene) {
  setIndicatorState({ wheelStateId, pointersCount }: Bonus283Wheel) {
    this.nodes.levelText.text = `LEVEL ${wheelStateId + 1}`;
    this.nodes.pointers.postStateMachineEvent(`pointers_${pointersCount}` as 'pointers_1');
  }
  /** The new total appears halfway through the animation. */
  async showCoinWinAsync(amount: number, total: number, duration: number, token: CancellationToken) {
    const showTotal = delay(Math.trunc(duration / 2), token).then(() => this.setWinText(total));
    await whenAll([this.showPrizeAsync(shortened(amount), token), showTotal]);
  }
}

/** Every pointer wins its sector. The wheel spins again for a respin, and as a better wheel for an upgrade. */
export class Bonus283BonusProcessController extends BonusGameControllerBase<Bonus283BonusGameScreen> {
  protected readonly stateController = inject(Bonus283StateController);
  protected readonly screenType = Bonus283BonusGameScreen;
  private readonly config = inject(Bonus283WheelConfig);
  private readonly wheelDataProvider = inject(Bonus283WheelDataProvider);

  protected async performBonusAsync() {
    const { stateController: state } = this;
    this.eventAggregator.sendMessage(new Slot283BonusScreenLoadedEvent());
    let level = state.spinLevel;
    let process = this.createWheel(level);
    await this.waitAsync(this.config.rotationDuration);
    for (;;) {
      await this.spinAsync(process, this.wheelDataProvider.getActiveWheelConfig(level));
      if (state.bonusState !== BonusGameConstants.OPEN_STATE) break;
      await this.view.showPrizeAsync(state.spinLevel === level ? 'RESPIN' : 'LEVEL UP', this.stopToken);
      if (state.spinLevel !== level) process = this.createWheel((level = state.spinLevel));
    }
    await this.showPopupAsync(BonusTotalWinPopupController, { totalWin: state.bonusWinSum });
  }

  private createWheel(level: number) {
    const wheel = this.wheelDataProvider.getActiveWheelConfig(level);
    this.view.setIndicatorState(wheel);
    this.view.setHint(wheel.pointersCount > 1 ? `${wheel.pointersCount} pointers win` : 'Spin the wheel!');
    return this.view.createWheel(
      wheel.prizes.map((prize) => [prize.prizeId, this.wordsOf(prize)] as const),
      this.config,
    );
  }
  private wordsOf(prize: Bonus283WheelPrize) {
    if (prize instanceof Bonus283CoinsPrize) return shortened(prize.multiplier * this.stateController.totalBet);
    if (prize instanceof Bonus283JackpotPrize) return jackpotName(prize.jackpotType);
    return prize.wheeItemType === WheelItemType.Respin ? 'RESPIN' : 'LEVEL UP';
  }
  private async spinAsync(process: BonusWheelProcessController, wheel: Bonus283Wheel) {
    const { view, stateController: state, stopToken: token, wheelDataProvider: wheels } = this;
    let total = state.bonusWinSum;
    await view.waitForSpinAsync(token);
    process.startRotating(token);
    await state.spinAsync(token);
    const { icons: positions, values, jackpotAmounts } = state.response;
    await process.rotateToItemAsync(positions[0] ?? -1, token);
    const coinCount = positions.filter((position) => wheels.isCoinSector(wheel, position)).length;
    for (const amount of values.slice(0, coinCount))
      await view.showCoinWinAsync(amount, (total += amount), this.config.winAnimationDuration, token);
    for (const [place, position] of positions.filter((one) => wheels.isJackpotSector(wheel, one)).entries()) {
      const { jackpotType } = wheel.jackpotPrizeList.find(({ positionOnWheel }) => positionOnWheel === position)!;
      const amount = jackpotAmounts[place] ?? 0;
      await this.showPopupAsync(BonusJackpotPopupController, { jackpot: jackpotType, amount });
      view.setWinText((total += amount));
      await this.waitAsync(this.config.winAnimationDuration);
      this.eventAggregator.sendMessage(new Bonus283JackpotWinEvent(jackpotType));
    }
  }
}

export class Bonus283Module extends bonusModule(Bonus283BonusProcessController) {}
export const bonus283: ExternalBonusGame = { type: ExternalBonusGameType.Slot283Bonus, module: Bonus283Module };
