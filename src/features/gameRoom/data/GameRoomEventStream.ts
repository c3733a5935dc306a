import { EventStreamEventFactory } from '#framework/services/eventstream/EventStreamEventFactory';
import { reporter } from '#framework/services/eventstream/reporters/reporter';
import { GameRoomLobbyActionType } from './gameRoomRecords';

export class GameRoomEventStream extends reporter({
  lobbySuccess: 'gameRoomLobbySuccess',
  gameSuccess: 'gameRoomGameSuccess',
  paymentPageShown: 'gameRoomPaymentPage',
}) {
  gameRoomLobbyAction(action: GameRoomLobbyActionType) {
    this.eventStream.write(EventStreamEventFactory.gameRoomLobbyAction(GameRoomLobbyActionType[action]));
  }
}
export { GameRoomEventStream as IGameRoomEventStream };
