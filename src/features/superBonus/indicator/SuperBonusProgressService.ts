import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { MessageListenerBase, pushes } from '#framework/services/messaging/MessageListenerBase';
import { SuperBonusApi, SuperBonusState } from '../SuperBonusApi';
import { ExpressBonusInfo } from '../superBonusModels';
import { SuperBonusCooldownUpdatedEvent, SuperBonusSpinCountUpdatedEvent } from './indicatorStates';

/** Turns what the server says of the next super bonus into the indicator's messages. */
export class SuperBonusProgressService extends MessageListenerBase {
  private readonly api = inject(SuperBonusApi);
  private readonly bus = inject(IEventAggregator);
  protected readonly onSubscribe = pushes({ [SuperBonusState.KEY]: [SuperBonusState, this.announce] });

  async refreshAsync(token: CancellationToken) {
    this.announce(await this.api.getStateAsync(token));
  }

  private announce(state: SuperBonusState) {
    const { extraReward, superBonusTarget: counted } = state;
    const { cooldownTimerMs, expressBonusEndTime } = new ExpressBonusInfo(state);
    this.bus.sendMessage(
      counted && cooldownTimerMs <= 0
        ? new SuperBonusSpinCountUpdatedEvent(counted.minBet, extraReward, counted.spinCount, counted.targetSpinCount)
        : new SuperBonusCooldownUpdatedEvent(extraReward, true, cooldownTimerMs, new Date(expressBonusEndTime)),
    );
  }
}
