import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { list } from '#core/records/fields';
import { PowerPlaySpinsReward } from '#framework/api/slots/PowerPlayApi';
import { MessageListenerBase, pushes } from '#framework/services/messaging/MessageListenerBase';
import { MaasMachinePowerPlaySpinsUpdateEvent } from '../common/util/viewRecords';

class PowerPlaySpinsUpdatedMessage {
  machineId = 0;
  powerPlaySpinsRewards = list(PowerPlaySpinsReward, []);
}

export class PowerPlayMessageListener extends MessageListenerBase {
  private readonly events = inject(IEventAggregator);
  protected readonly onSubscribe = pushes({ 'PowerPlay.SpinsUpdated': [PowerPlaySpinsUpdatedMessage, this.tell] });

  private tell({ machineId, powerPlaySpinsRewards }: PowerPlaySpinsUpdatedMessage) {
    this.events.sendMessage(new MaasMachinePowerPlaySpinsUpdateEvent(machineId, powerPlaySpinsRewards));
  }
}
