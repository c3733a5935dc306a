import { FirstEntranceSkippedLobbyEvent, LobbyStageOnRunEvent } from '#app/lobby/lobbyEvents';
import { listens, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { HappinessBarInfo } from '#framework/api/pets/HappinessBarInfo';
import { TreatPointsMessage } from '#framework/api/pets/petRecords';
import { SkuId } from '#framework/enums/SkuId';
import { MessageListenerBase, pushes } from '#framework/services/messaging/MessageListenerBase';
import { PurchaseSuccesfulEvent } from '../../common/payments/pages/PurchaseGoods';
import { ActivityChallengeReceivedEvent, PetToasterShowEvent, TreatPointsReceivedEvent } from '../petMessages';
import { IPetDataProvider } from './PetClubProgressProvider';

/** Hears of treats and of happiness from the first lobby on. */
export class PetMessageListener extends MessageListenerBase {
  protected readonly onSubscribe = pushes({
    [TreatPointsMessage.KEY]: [TreatPointsMessage, this.onTreatsReceived],
    [HappinessBarInfo.KEY]: [HappinessBarInfo, this.onActivityChallengeReceived],
  });
  private readonly provider = inject(IPetDataProvider);
  private readonly events = inject(IEventAggregator);
  private readonly listening = listens(
    this,
    on(LobbyStageOnRunEvent, this.subscribe),
    on(FirstEntranceSkippedLobbyEvent, this.subscribe),
    on(PurchaseSuccesfulEvent, this.onPurchasedAsync),
  );

  private onActivityChallengeReceived(challenge: HappinessBarInfo) {
    this.events.sendMessage(new ActivityChallengeReceivedEvent(challenge));
  }

  private async onPurchasedAsync({ paymentInfo }: PurchaseSuccesfulEvent) {
    if (paymentInfo.rewards.containsReward(SkuId.PetProgressBoost)) await this.provider.refreshAsync();
  }

  private async onTreatsReceived(message: TreatPointsMessage) {
    await this.provider.takeTreatsAsync(message);
    this.events.sendMessage(new TreatPointsReceivedEvent(message));
    if (message.milestoneAccessible) this.events.sendMessage(new PetToasterShowEvent());
  }
}
