import { LobbyStageOnRunEvent } from '#app/lobby/lobbyEvents';
import { MachineStageRunEvent } from '#app/stages/slot/machineMessages';
import { listens, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { DozaZovavUserStateResponse } from '#framework/api/seasonMap/seasonMapRecords';
import { MessageListenerBase, pushes } from '#framework/services/messaging/MessageListenerBase';
import { IDozaZovavFeatureReadyController } from './dozaZovavGates';
import { DozaZovavLevelUpEvent, DozaZovavUserStateReceivedEvent } from './dozaZovavMessages';

/** Passes on the pushes of the season map while the feature is on. */
export class DozaZovavMessageListener extends MessageListenerBase {
  private readonly events = inject(IEventAggregator);
  private readonly gate = inject(IDozaZovavFeatureReadyController);
  private readonly listening = listens(
    this,
    on(LobbyStageOnRunEvent, this.subscribeIfOn),
    on(MachineStageRunEvent, this.subscribeIfOn),
  );
  protected readonly onSubscribe = pushes({
    [DozaZovavUserStateResponse.KEY]: [
      DozaZovavUserStateResponse,
      (state) => void this.events.sendMessage(new DozaZovavUserStateReceivedEvent(state)),
    ],
    [DozaZovavLevelUpEvent.KEY]: [DozaZovavLevelUpEvent, (levelUp) => void this.events.sendMessage(levelUp)],
  });

  private subscribeIfOn() {
    if (this.gate.isFeatureEnabled) this.subscribe();
  }
}
