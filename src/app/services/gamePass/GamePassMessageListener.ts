import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { record } from '#core/records/fields';
import { GamePassSubscriptionDto } from '#framework/api/gamePass/GamePassApi';
import { MessageListenerBase, pushes } from '#framework/services/messaging/MessageListenerBase';
import { QuestGamePassMessageReceivedEvent } from './gamePassEvents';
import { GamePassSubscriptionModel } from './GamePassUserStateModel';

class GamePassMessage {
  gameId = '';
  subscriptionData = record(GamePassSubscriptionDto);
}

export class GamePassMessageListener extends MessageListenerBase {
  private readonly events = inject(IEventAggregator);
  protected readonly onSubscribe = pushes({ 'GamePass.UserState': [GamePassMessage, this.announce] });

  private announce({ gameId, subscriptionData }: GamePassMessage) {
    const model = { gameId, subscriptionData: new GamePassSubscriptionModel(subscriptionData) };
    this.events.sendMessage(new QuestGamePassMessageReceivedEvent(model));
  }
}
