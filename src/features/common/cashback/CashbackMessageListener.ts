import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { MessageListenerBase, pushes } from '#framework/services/messaging/MessageListenerBase';
import { CashbackStatusChangedEvent, ICashbackApi } from './CashbackApi';

/** Passes the states of the cashback variants on to the features, whether the server pushes them or is asked. */
export class CashbackMessageListener extends MessageListenerBase {
  private readonly events = inject(IEventAggregator);
  private readonly api = inject(ICashbackApi);
  protected readonly onSubscribe = pushes({
    [CashbackStatusChangedEvent.KEY]: [CashbackStatusChangedEvent, this.passOn],
  });

  /** Asks the server for all variants, and sends a `CashbackStatusChangedEvent` for each. */
  async refreshStatusesAsync(token?: CancellationToken) {
    const statuses = await this.api.getCashbackStatusAsync(token);
    for (const status of statuses) this.passOn(status);
    return statuses;
  }

  private passOn(status: CashbackStatusChangedEvent) {
    this.events.sendMessage(status);
  }
}
