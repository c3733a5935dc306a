import { FirstEntranceSkippedLobbyEvent, LobbyStageOnRunEvent } from '#app/lobby/lobbyEvents';
import { listens, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { TreatPointsMessage } from '#framework/api/pets/petRecords';
import { MessageListenerBase, pushes } from '#framework/services/messaging/MessageListenerBase';
import { TreatPointsReceivedEvent } from '../petMessages';
import { IPetDataProvider } from './PetClubProgressProvider';

/** Hears of treats from the first lobby on. */
export class PetMessageListener extends MessageListenerBase {
  protected readonly onSubscribe = pushes({ [TreatPointsMessage.KEY]: [TreatPointsMessage, this.onTreatsReceived] });
  private readonly provider = inject(IPetDataProvider);
  private readonly events = inject(IEventAggregator);
  private readonly listening = listens(
    this,
    on(LobbyStageOnRunEvent, this.subscribe),
    on(FirstEntranceSkippedLobbyEvent, this.subscribe),
  );

  private async onTreatsReceived(message: TreatPointsMessage) {
    await this.provider.takeTreatsAsync(message);
    this.events.sendMessage(new TreatPointsReceivedEvent(message));
  }
}
