import { ILastPlayedMachines } from '#app/lobby/rooms/ILastPlayedMachines';
import { GameStageBase } from '#app/stages/GameStageBase';
import { IStageManager } from '#app/stages/IStageManager';
import { OpenMachineEvent } from '#app/stages/stageEvents';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { IVezavManager } from '#framework/services/lobby/VezavManager';

/** Leads a player who is to spin, on whatever machine, to the last one. Whoever is beside a machine stays there. */
export class AnyMachineOpener {
  private readonly events = inject(IEventAggregator);
  private readonly stages = inject(IStageManager);
  private readonly machines = inject(IVezavManager);
  private readonly lastPlayed = inject.optional(ILastPlayedMachines);

  open() {
    const { currentStage } = this.stages;
    if (currentStage instanceof GameStageBase && currentStage.currentGame) return;
    const first = this.machines.games.find((game) => !game.developerMode && this.machines.isAvailable(game));
    const machineId = this.lastPlayed?.lastPlayedId ?? first?.gameSubTypeId;
    if (machineId) this.events.sendMessage(new OpenMachineEvent(machineId));
  }
}
