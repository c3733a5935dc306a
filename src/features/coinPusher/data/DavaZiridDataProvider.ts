import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ChipsState } from '#framework/api/miniGames/ChipsState';
import { MessageListenerBase, pushes } from '#framework/services/messaging/MessageListenerBase';
import { PlayerState } from '../../common/PlayerState';
import { DavaZiridApi } from './DavaZiridApi';
import { DavaZiridCoinsBalanceUpdatedEvent, DavaZiridDataUpdatedEvent } from './davaZiridMessages';

interface Chips {
  readonly balance: number;
  readonly endsAt: number;
}

/** Knows the player's chips and the end of the season. */
export class DavaZiridDataProvider extends MessageListenerBase {
  private readonly api = inject(DavaZiridApi);
  private readonly events = inject(IEventAggregator);
  private readonly chips = new PlayerState({
    read: async (token) => (await this.api.getStateAsync(token)).chips,
    build: ({ chipsBalance, remainingMillis }: ChipsState): Chips => ({
      balance: chipsBalance,
      endsAt: Date.now() + remainingMillis,
    }),
  });
  protected readonly onSubscribe = pushes({ 'DavaZirid.StateChanged': [ChipsState, this.receiveAsync] });

  get chipsBalance() {
    return this.chips.current?.balance ?? 0;
  }

  get endDate(): Date {
    return new Date(this.chips.current?.endsAt ?? 0);
  }

  async initializeAsync(token?: CancellationToken) {
    this.subscribe();
    // Whoever has stayed until the next season sees that one.
    if (this.endDate.getTime() <= Date.now()) this.chips.outdate();
    await this.chips.getAsync(token);
  }

  async refreshAsync(token?: CancellationToken) {
    const before = this.chips.current;
    // What is on its way may be older than the last drop.
    this.chips.outdate();
    await this.chips.refreshAsync(token);
    this.tellOf(before);
  }

  async receiveAsync(state: ChipsState) {
    const before = this.chips.current;
    await this.chips.receiveAsync(state);
    this.tellOf(before);
  }

  private tellOf(before: Chips | undefined) {
    const { chipsBalance } = this;
    this.events.sendMessage(
      new DavaZiridDataUpdatedEvent(Math.max(0, chipsBalance - (before?.balance ?? chipsBalance))),
    );
    this.events.sendMessage(new DavaZiridCoinsBalanceUpdatedEvent(chipsBalance));
  }
}
export { DavaZiridDataProvider as IDavaZiridDataProvider };
