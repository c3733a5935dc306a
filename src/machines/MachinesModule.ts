import { LobbyStageOnRunEvent } from '#app/lobby/lobbyEvents';
import { ISlotStage } from '#app/stages/stageOpeners';
import { listens, on } from '#core/bus/handles';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';

const importSlotStage = () => import('./framework/screen/SlotStage');

/** A browser remembers a script that failed to load, so this one is fetched while the servers are known to answer. */
class SlotStagePrefetcher {
  readonly listening = listens(this, on(LobbyStageOnRunEvent, importSlotStage, 'Could not load the slot stage'));
}

/** Lets `app` open the machines, whose code is not needed until the lobby shows. */
export class MachinesModule extends Module {
  load(builder: ContainerBuilder) {
    builder.register(ISlotStage, () => async (stages) => stages.getStage((await importSlotStage()).SlotStage));
    builder.registerType(SlotStagePrefetcher).singleInstance().autoActivate();
  }
}
