import { ILastPlayedMachines } from '#app/lobby/rooms/ILastPlayedMachines';
import { GameStageBase } from '#app/stages/GameStageBase';
import { IStageManager } from '#app/stages/IStageManager';
import { OpenMachineEvent } from '#app/stages/stageEvents';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { IVezavManager } from '#framework/services/lobby/VezavManager';
import { QuestFeatureType } from './featureQuests';
import type { QuestModel } from './questModels';

/** Leads the player to the machine on which a quest is played. */
export class QuestMachineOpener {
  private readonly events = inject(IEventAggregator);
  private readonly stages = inject(IStageManager);
  private readonly machines = inject(IVezavManager);
  private readonly lastPlayed = inject.optional(ILastPlayedMachines);

  openFor({ target, questFeatureType }: QuestModel) {
    const isOfPage = questFeatureType in QuestFeatureType;
    const machineId = target.machineId || (isOfPage ? undefined : this.anyMachineId);
    if (machineId) this.events.sendMessage(new OpenMachineEvent(machineId));
  }

  /** Whoever is beside a machine stays there. */
  private get anyMachineId() {
    const { currentStage } = this.stages;
    if (currentStage instanceof GameStageBase && currentStage.currentGame) return undefined;
    const first = this.machines.games.find((game) => !game.developerMode && this.machines.isAvailable(game));
    return this.lastPlayed?.lastPlayedId ?? first?.gameSubTypeId;
  }
}
