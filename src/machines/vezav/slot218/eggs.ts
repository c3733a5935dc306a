import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { mapper } from '#core/records/mapper';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import * as kit from '../../kit';
import {
  Slot218EventsJackpotEvent,
  Slot218EventsJackpotPostponedFreeSpins,
  Slot218EventsReSpinsLose,
} from './listeners';
import { EGGS, EggsAnswer, eggsToStart, Slot218Constants } from './Slot218Constants';
import { Slot218EggsController } from './Slot218EggsController';

/** What all five colours win, in total bets. */
export const jackpotMultiplier = 15;

const answerOf = ({ features }: Pick<kit.SpinResponse, 'features'>) => {
  const told = features.find(({ triggerType }) => triggerType === EGGS)?.values[0];
  return told ? mapper.read(EggsAnswer, told) : undefined;
};

export class Slot218EggsConditionalLandingAnimator extends kit.ConditionalLandingAnimator {
  override get minimumLandingIconsToWin() {
    return eggsToStart;
  }

  override createMaxIconsOnReels(reelCount: number) {
    return Array<number>(reelCount).fill(3);
  }
}
export class Slot218EggsConditionalLandingAnimatorComponent extends kit.MultiEngineLandingAnimatorComponent<Slot218EggsConditionalLandingAnimator> {}

/** Writes on the golden eggs what they are worth. */
export class Slot218GoldenEggsController extends kit.DefaultCashIconsController {
  protected override readonly priceTextName = 'coin_txt';
}
export class Slot218GoldenEggValuesComponent extends kit.CashIconsValueComponent {}

/** Plays the eggs of each re-spin. The reels stand still below them. */
export class Slot218EggsComponent extends kit.ListenerSlotComponent implements kit.IRunnableSlotComponent {
  readonly handle = handles(this, on(kit.BetEventsBetChanged, this.showJackpot));
  private readonly eggs = inject(Slot218EggsController);

  override initialize() {
    this.showJackpot();
    this.gameStateMachine.makeRequest.entering.add(this.onMakeRequest, this);
  }

  override async initializeAsync(token: CancellationToken) {
    const answer = answerOf(this.currentResponse);
    if (!answer || !this.currentResponse.reSpinCount) return;
    await this.eggs.placeAsync(answer.field, token);
    this.show(answer);
  }

  override deinitialize() {
    this.eggs.clear();
  }

  async run(token: CancellationToken) {
    const answer = answerOf(this.currentResponse);
    if (!answer) return;
    const { collected, grown, prize, jackpot } = answer;
    if (this.eggs.isEmpty) {
      await this.eggs.placeAsync(answer.field, token);
    } else {
      this.eggs.hardSetToEmptyIcon();
      for (const egg of collected) await this.eggs.collectAsync(egg, prize, jackpot > 0, token);
      await this.eggs.shiftFieldOneLineDownAsync(token);
      await this.eggs.growEggsAsync(grown, token);
    }
    this.show(answer);
  }

  private onMakeRequest() {
    const { reelEngine, slotParams } = this.machineEnvironment;
    reelEngine.heldReels.clear();
    if (!this.currentResponse.reSpinCount || this.eggs.isEmpty) return this.eggs.clear();
    this.eggs.hardSetToEmptyIcon();
    for (let reel = 0; reel < slotParams.reelCount; reel++) reelEngine.heldReels.add(reel);
  }

  private show({ prize, colors }: EggsAnswer) {
    this.eggs.showMeter(prize);
    this.eggs.showColors(colors);
  }

  private showJackpot() {
    this.eggs.showJackpot(jackpotMultiplier * this.machineEnvironment.betManager.totalFeatureValue);
  }
}

/** Tells of the jackpot before the sum, and of a consolation where nothing was won. */
export class Slot218ReSpinsController extends kit.ReSpinsControllerBase {
  private readonly eggs = inject(Slot218EggsController);

  override async endAsync(token: CancellationToken) {
    const { current } = this.responseProvider;
    const { jackpot = 0, consolationPrize = 0 } = answerOf(current) ?? {};
    if (jackpot) {
      await kit.sendAndWaitAsync(this.eventAggregator, new Slot218EventsJackpotEvent(jackpot, 5), token);
      const { count } = current.freeSpins;
      if (count) {
        await kit.sendAndWaitAsync(this.eventAggregator, new Slot218EventsJackpotPostponedFreeSpins(count), token);
      }
    }
    if (consolationPrize) {
      await this.playAsync(this.counterPanel.getCompleteAction(), token);
      await kit.sendAndWaitAsync(this.eventAggregator, new Slot218EventsReSpinsLose(consolationPrize), token);
      this.eventAggregator.sendMessage(new kit.RespinEventsEnd(current.winAmount));
    } else {
      await super.endAsync(token);
    }
    this.eggs.end(current);
  }
}
export const { GOLDEN_EGG_IDS, COLOR_EGG_IDS } = Slot218Constants;
