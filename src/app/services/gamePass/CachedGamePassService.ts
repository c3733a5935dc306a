import { listens, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { runAndForget } from '#core/tasks/tasks';
import { IFramePulse } from '#engine/scene/IFramePulse';
import { readAs } from '#framework/api/rewards/readAs';
import { GamePassActivationSkuData } from '#framework/api/rewards/skuData';
import { FeatureType } from '#framework/enums/FeatureType';
import { GamePassGameType, GamePassGameTypeTools } from '#framework/enums/GamePassGameType';
import { SkuId } from '#framework/enums/SkuId';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { AuthenticationSessionChangedEvent } from '#framework/services/session/sessionEvents';
import {
  GamePassUserStateExpiredEvent,
  GamePassUserStateUpdatedEvent,
  QuestGamePassMessageReceivedEvent,
  SubscriptionBillingErrorEvent,
  SubscriptionRestoredEvent,
} from './gamePassEvents';
import { GamePassService } from './GamePassService';
import type { GamePassUserStateModel } from './GamePassUserStateModel';
import type { IGamePassService } from './IGamePassService';

interface Entry {
  readonly version: string;
  readonly state: Promise<GamePassUserStateModel | undefined>;
  /** The moment at which an active pass ends. */
  endsAt: number;
}

const gameTypeOf = (gameId: string) => GamePassGameTypeTools.fromText(gameId, GamePassGameType.Pet);

/** Keeps each pass until it expires or changes, and tells the features when it does. */
export class CachedGamePassService implements IGamePassService {
  private readonly gamePassService = inject(GamePassService);
  private readonly framePulse = inject(IFramePulse);
  private readonly events = inject(IEventAggregator);
  private readonly featuresChecker = inject(IFeaturesChecker);
  private readonly listening = listens(
    this,
    on(QuestGamePassMessageReceivedEvent, this.onPassChanged),
    on(SubscriptionRestoredEvent, this.onSubscriptionRestored),
    on(AuthenticationSessionChangedEvent, this.dispose),
  );
  private readonly entries = new Map<string, Entry>();
  private nextEnd = Infinity;

  static getGamePassSkuData(
    bundles: SubscriptionRestoredEvent['rewardBundles'],
  ): GamePassActivationSkuData | undefined {
    return readAs(GamePassActivationSkuData, bundles?.get(SkuId.GamePassActivation)?.additionalData);
  }

  async getUserStateAsync(gameId: string, version = '') {
    const held = this.entries.get(gameId);
    if (held?.version === version) return held.state;
    const entry = { version, state: this.gamePassService.getUserStateAsync(gameId, version), endsAt: Infinity };
    this.entries.set(gameId, entry);
    const state = await entry.state;
    if (this.entries.get(gameId) !== entry) return state;
    if (!state) this.resetCache(gameId);
    else if (state.isActive) entry.endsAt = state.endDateTime.getTime();
    this.watchEnds();
    return state;
  }

  resetCache(gameId: string) {
    this.entries.delete(gameId);
    this.watchEnds();
  }

  async onTimerComplete(gameId: string) {
    const gameType = gameTypeOf(gameId);
    if (gameType === GamePassGameType.Pet) {
      await this.featuresChecker.getFeatureStatusesAsync([FeatureType.PetSweetPassPaymentPage]);
    }
    this.resetCache(gameId);
    this.events.sendMessage(new GamePassUserStateExpiredEvent(gameType));
  }

  dispose() {
    this.entries.clear();
    this.watchEnds();
  }

  private watchEnds() {
    this.nextEnd = Math.min(...[...this.entries.values()].map(({ endsAt }) => endsAt));
    if (this.nextEnd < Infinity) this.framePulse.framePulsate.add(this.onPulse, this);
    else this.framePulse.framePulsate.remove(this.onPulse, this);
  }

  private onPulse() {
    if (Date.now() < this.nextEnd) return;
    for (const [gameId, entry] of [...this.entries]) {
      if (entry.endsAt > Date.now()) continue;
      entry.endsAt = Infinity;
      runAndForget(this.onTimerComplete(gameId), this, 'Could not end the pass');
    }
    this.watchEnds();
  }

  private onPassChanged({ gamePassModel: { gameId, subscriptionData } }: QuestGamePassMessageReceivedEvent) {
    this.announceUpdate(gameId);
    if (subscriptionData.hasBillingError) this.events.sendMessage(new SubscriptionBillingErrorEvent());
  }

  private onSubscriptionRestored({ rewardBundles }: SubscriptionRestoredEvent) {
    const data = CachedGamePassService.getGamePassSkuData(rewardBundles);
    if (data) this.announceUpdate(data.gameId ?? '');
  }

  private announceUpdate(gameId: string) {
    this.resetCache(gameId);
    this.events.sendMessage(new GamePassUserStateUpdatedEvent(gameTypeOf(gameId)));
  }
}
