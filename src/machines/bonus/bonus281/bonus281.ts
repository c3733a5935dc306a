import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { Random } from '#core/Random';
import { int, list } from '#core/records/fields';
import { type CancellationToken, CancellationTokenSource } from '#core/tasks/CancellationToken';
import { delay } from '#core/tasks/tasks';
import { ExternalBonusGameType } from '#framework/enums/ExternalBonusGameType';
import { SlotEventsBonusFinished, SlotEventsWin } from '../../framework/core/messages/slotMessages';
import { BonusPrizeMessagesResponse } from '../../framework/net/api/bonusRecords';
import { BonusGameControllerBase, bonusModule } from '../common/BonusGameControllerBase';
import { BonusTotalWinPopupController, jackpotName } from '../common/bonusPopups';
import { BonusStateControllerBase } from '../common/BonusStateControllerBase';
import { BonusPrizeMessage } from '../common/prizeMessages';
import type { ExternalBonusGame } from '../external/ExternalBonusGame';
import { SlotEventsBonusExtraWin } from '../minigame/bonusMessages';
import { boardJackpots, Bonus281BonusGameScreen } from './Bonus281BonusGameScreen';

export class Bonus281Config {
  readonly jackpotBonusOffset = 2;
  readonly buttonsCount = 16;
  readonly prizesCount = 25;
  readonly picksCount = 10;
  readonly lastRoundIndex = 1;
  readonly topJackpotId = 4;
  readonly maxProgressValue = 9;
  readonly afterAnimationDelay = 1000;
  readonly particleFlyDuration = 1000;
  readonly beforeFinishPopupDelay = 2000;
  readonly selectedIconAnimationDelay = 1000;
  readonly idleAnimationMinInterval = 1000;
  readonly idleAnimationMaxInterval = 3000;
}
export interface IBonus281Config extends Bonus281Config {}
export const IBonus281Config = service<IBonus281Config>('IBonus281Config');
export class PickBonus326Config extends Bonus281Config {}

export class Bonus281PrizeMessage extends BonusPrizeMessage {}
/** Its `values` are the jackpots, and its `jackpot` is the id of the highest one that was won. */
export class Bonus281Response extends BonusPrizeMessagesResponse {
  characterPosition = int();
  progress = int();
  topJackpotsAvailable = false;
  /** By pick, the direction of the move. */
  directions = list(String, []);
  hasFallen = false;
}
export class SlotEventsBonusEnded {
  constructor(readonly totalWin: number) {}
}
/** Sent at the end of a pick bonus, behind the messages about its win. */
export class Slot326BonusEventsBonusPickEnded {}

export class Bonus281StateController extends BonusStateControllerBase<Bonus281Response> {
  protected readonly answerType = Bonus281Response;
  private readonly config = inject(IBonus281Config);

  get prizes() {
    return this.response.getBonusPrizeMessages(Bonus281PrizeMessage);
  }

  get isLastRound() {
    return this.response.bonusLevel === this.config.lastRoundIndex;
  }

  get selectedButtons() {
    return this.response.userChoices;
  }

  /** The highest jackpot of this round. */
  get wonJackpot() {
    return boardJackpots[this.response.jackpot - 1];
  }

  /** What each selected button has shown. */
  get choices() {
    const { directions, hasFallen } = this.response;
    return hasFallen ? directions.with(-1, 'lose') : directions;
  }
}

/** Each pick moves the character to a neighbouring prize, until it falls or the meter gives the top jackpot. */
export class Bonus281BonusGameController extends BonusGameControllerBase<Bonus281BonusGameScreen> {
  protected readonly stateController = inject(Bonus281StateController);
  protected readonly screenType = Bonus281BonusGameScreen;
  private readonly bonusConfig = inject(IBonus281Config);
  private readonly idle = new CancellationTokenSource();

  protected async performBonusAsync() {
    const { stateController: state } = this;
    this.setInitialData();
    this.createIdleTimer();
    try {
      while (!state.isLastRound && !state.isGameOver) await this.playPickAsync();
    } finally {
      this.stopIdleAnimation();
    }
    this.view.setHint('');
    this.view.dimUnusedChoices(state.selectedButtons);
    await this.waitAsync(this.bonusConfig.beforeFinishPopupDelay);
    const { totalWin } = state.response;
    const jackpot = state.wonJackpot;
    if (jackpot) this.bonusGameData.wonJackpots.push(jackpot);
    await this.showPopupAsync(BonusTotalWinPopupController, {
      totalWin,
      ...(jackpot && { caption: `with the ${jackpotName(jackpot)} jackpot` }),
    });
  }

  protected override sendEndMessages() {
    const { totalWin, winType } = this.stateController;
    for (const message of [
      new SlotEventsBonusFinished(),
      new SlotEventsBonusEnded(totalWin),
      new SlotEventsBonusExtraWin(winType),
      new SlotEventsWin(totalWin, totalWin),
      new Slot326BonusEventsBonusPickEnded(),
    ]) {
      this.eventAggregator.sendMessage(message);
    }
  }

  private setInitialData() {
    const { view, stateController: state } = this;
    const { values, topJackpotsAvailable, characterPosition } = state.response;
    view.setHint('Pick a flower to hop');
    const { topJackpotId, jackpotBonusOffset } = this.bonusConfig;
    view.setJackpotValues(values, topJackpotsAvailable ? topJackpotId : jackpotBonusOffset);
    for (const [index, { type, value, jackpotId }] of state.prizes.entries()) {
      view.inactivityMap[index] = !topJackpotsAvailable && jackpotId > jackpotBonusOffset;
      view.setPrizeData(index, type, value);
    }
    view.setCharacterPosition(characterPosition);
    view.showPreviousChoices(state.selectedButtons, state.choices);
    this.showProgress();
  }

  private createIdleTimer() {
    this.runAndForget(this.idleAsync(this.idle.token), 'Could not play the idle animation');
  }

  private stopIdleAnimation() {
    this.idle.cancel();
  }

  private async idleAsync(token: CancellationToken) {
    const { idleAnimationMinInterval, idleAnimationMaxInterval } = this.bonusConfig;
    for (const random = new Random(); ;) {
      await delay(random.nextInRange(idleAnimationMinInterval, idleAnimationMaxInterval), token);
      await this.view.showIdleAnimationAsync(this.stateController.selectedButtons, token);
    }
  }

  private async playPickAsync() {
    const { view, stateController: state, stopToken: token, bonusConfig: config } = this;
    await state.playAsync(await view.pickAsync(view.nodes.buttons, token), token);
    const { directions, hasFallen, characterPosition, progress } = state.response;
    view.showPreviousChoices(state.selectedButtons, state.choices);
    await this.waitAsync(config.selectedIconAnimationDelay);
    if (hasFallen) return view.fallAsync(directions.at(-1)!, token);
    await view.moveAsync(characterPosition, directions.at(-1)!, state.prizes[characterPosition]!.type, token);
    view.setWinText(state.bonusWinSum);
    if (progress < config.maxProgressValue) return this.showProgress();
    if (state.wonJackpot) view.setHint(`${jackpotName(state.wonJackpot)} JACKPOT!`);
    await view.showFlyAsync(config.particleFlyDuration, token);
    this.showProgress();
    await this.waitAsync(config.afterAnimationDelay);
  }

  private showProgress() {
    const { progress, values, characterPosition, topJackpotsAvailable } = this.stateController.response;
    const { maxProgressValue, prizesCount, topJackpotId } = this.bonusConfig;
    this.view.setCurrentProgress(progress, maxProgressValue);
    if (progress !== maxProgressValue - 1) return;
    this.view.setAllPrizesAsJackpot(prizesCount, values[topJackpotId - 1] ?? 0, topJackpotsAvailable);
    this.view.setCharacterPosition(characterPosition);
  }
}

const boardModule = (config: new () => IBonus281Config) =>
  class extends bonusModule(Bonus281BonusGameController) {
    override load(builder: ContainerBuilder) {
      builder.registerType(config).as(IBonus281Config);
      super.load(builder);
    }
  };
export class Bonus281Module extends boardModule(Bonus281Config) {}
export class PickBonus326Module extends boardModule(PickBonus326Config) {}
export const bonus281: ExternalBonusGame = {
  type: ExternalBonusGameType.DudezurUrivedePickBonus,
  module: Bonus281Module,
};
export const pickBonus326: ExternalBonusGame = {
  type: ExternalBonusGameType.VazavuPickBonus,
  module: PickBonus326Module,
};
