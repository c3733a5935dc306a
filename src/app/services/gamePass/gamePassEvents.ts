import type { RewardBundleEntry } from '#framework/api/rewards/rewardBundles';
import type { GamePassGameType } from '#framework/enums/GamePassGameType';
import type { SkuId } from '#framework/enums/SkuId';
import type { GamePassSubscriptionModel } from './GamePassUserStateModel';

export class GamePassUserStateExpiredEvent {
  constructor(readonly gameType: GamePassGameType) {}
}

export class GamePassUserStateUpdatedEvent {
  constructor(readonly gameType: GamePassGameType) {}
}

export class SubscriptionBillingErrorEvent {}

/** The server has told that a pass changed. */
export class QuestGamePassMessageReceivedEvent {
  constructor(
    readonly gamePassModel: { readonly gameId: string; readonly subscriptionData: GamePassSubscriptionModel },
  ) {}
}

/** The store has restored a subscription with these goods. */
export class SubscriptionRestoredEvent {
  constructor(readonly rewardBundles: ReadonlyMap<SkuId, RewardBundleEntry> | undefined) {}
}
