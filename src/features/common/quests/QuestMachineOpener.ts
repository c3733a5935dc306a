import { OpenMachineEvent } from '#app/stages/stageEvents';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { AnyMachineOpener } from '../AnyMachineOpener';
import { QuestFeatureType } from './featureQuests';
import type { QuestModel } from './questModels';

/** Leads the player to the machine on which a quest is played. */
export class QuestMachineOpener {
  private readonly events = inject(IEventAggregator);
  private readonly anyMachine = new AnyMachineOpener();

  openFor({ target, questFeatureType }: QuestModel) {
    if (target.machineId) this.events.sendMessage(new OpenMachineEvent(target.machineId));
    else if (!(questFeatureType in QuestFeatureType)) this.anyMachine.open();
  }
}
