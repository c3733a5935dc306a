import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { delay } from '#core/tasks/tasks';
import { BlockingActionQueue } from '#framework/services/blocking/BlockingActionQueue';
import { MessageListenerBase, pushes } from '#framework/services/messaging/MessageListenerBase';
import { SuperBonusApi, SuperBonusState } from '../SuperBonusApi';
import { ExpressBonusInfo } from '../superBonusModels';
import { SuperBonusCooldownUpdatedEvent, SuperBonusSpinCountUpdatedEvent } from './indicatorStates';

/** Turns what the server says of the next super bonus into the indicator's messages. */
export class SuperBonusProgressService extends MessageListenerBase {
  private readonly api = inject(SuperBonusApi);
  private readonly bus = inject(IEventAggregator);
  private readonly popupQueue = inject(BlockingActionQueue);
  private isReady = false;
  private isNews = false;
  protected readonly onSubscribe = pushes({ [SuperBonusState.KEY]: [SuperBonusState, this.announce] });

  async refreshAsync(token: CancellationToken) {
    this.announce(await this.api.getStateAsync(token));
  }

  /** Tells once for each super bonus that it has become ready, as soon as no popup covers the screen. */
  async takeNewsAsync(token: CancellationToken) {
    while (this.isNews && !this.popupQueue.isQuiet) await delay(300, token);
    const { isNews } = this;
    this.isNews = false;
    return isNews;
  }

  private announce(state: SuperBonusState) {
    const { extraReward, superBonusTarget: counted } = state;
    const { cooldownTimerMs, expressBonusEndTime } = new ExpressBonusInfo(state);
    const wasReady = this.isReady;
    this.isReady = extraReward || (cooldownTimerMs <= 0 && !!counted && counted.spinCount >= counted.targetSpinCount);
    this.isNews = this.isReady && (this.isNews || !wasReady);
    this.bus.sendMessage(
      counted && cooldownTimerMs <= 0
        ? new SuperBonusSpinCountUpdatedEvent(counted.minBet, extraReward, counted.spinCount, counted.targetSpinCount)
        : new SuperBonusCooldownUpdatedEvent(extraReward, true, cooldownTimerMs, new Date(expressBonusEndTime)),
    );
  }
}
