import { LobbyStageOnRunEvent } from '#app/lobby/lobbyEvents';
import { IMachineUnlockedManager, ISlotGameFactory } from '#app/stages/machineServices';
import { ISlotStateListener } from '#app/stages/slot/ISlotStateListener';
import { MachineUnlockedManager } from '#app/stages/slot/MachineUnlockedManager';
import { ISlotStage } from '#app/stages/stageOpeners';
import { listens, on } from '#core/bus/handles';
import { IDynamicConfig } from '#core/config/IDynamicConfig';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ObjectRegistry } from './framework/core/game/ObjectRegistry';
import { SpinEventsAdapter } from './framework/core/game/SpinEventsAdapter';
import { SlotDynamicAssetsModule } from './framework/screen/assets/SlotDynamicAssetsModule';
import { SlotStateTracker } from './framework/screen/stage/SlotStateTracker';

const importSlotStage = () => import('./framework/screen/stage/openSlotStage');

/** Fetches the script that all machines share while the player looks at the lobby. */
class SlotStagePrefetcher {
  readonly listening = listens(this, on(LobbyStageOnRunEvent, importSlotStage, 'Could not load the slot stage'));
}

/** Lets `app` open the machines, whose code is not needed until the lobby shows. */
export class MachinesModule extends Module {
  load(builder: ContainerBuilder) {
    builder.register(
      ISlotStage,
      (scope) => async (stages, parameters) =>
        (await importSlotStage()).openSlotStage(scope.resolve(IDynamicConfig))(stages, parameters),
    );
    builder
      .registerInstance<ISlotGameFactory>({ getSlotName: (game) => game.gameSubTypeName ?? `${game.gameSubTypeId}` })
      .as(ISlotGameFactory);
    builder.registerModule(new SlotDynamicAssetsModule());
    builder.registerType(SlotStagePrefetcher).singleInstance().autoActivate();
    builder.registerType(MachineUnlockedManager).as(IMachineUnlockedManager).singleInstance();
    builder.registerType(SlotStateTracker).as(ISlotStateListener).singleInstance();
    builder.registerType(ObjectRegistry).singleInstance();
    builder.registerType(SpinEventsAdapter).singleInstance();
  }
}
