import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ICheatHolder } from '#framework/services/cheats/ICheatHolder';
import { MachineCheatService, ServerCheatService, UserCheatApi } from './cheatApis';
import {
  CheatValueSourceApplier,
  ICheatSourceApplier,
  ISlotCheatsProvider,
  LocalSlotCheatsProvider,
  ScfCheatController,
  ScfCheatHolder,
  ServerSlotCheatsProvider,
  SlotCheatApplier,
  SlotCheatsCollector,
  SlotCheatServiceMapping,
  UserSaveCheatsProvider,
  UserSaveSourceApplier,
} from './cheatSources';
import {
  ApplySharedUserSaveStepHandler,
  ApplyUserSaveStepHandler,
  DoSpinStepHandler,
  IMachineCheatStepHandler,
  MachineCheatStepsApplier,
  SpinCheatValueStepHandler,
} from './cheatSteps';

export class SlotCheatsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(MachineCheatService).singleInstance();
    builder.registerType(ServerCheatService).singleInstance();
    builder.registerType(UserCheatApi).singleInstance();
    builder.registerType(SlotCheatServiceMapping).singleInstance();
    builder.registerType(ScfCheatHolder).asSelf().as(ICheatHolder).singleInstance();

    builder.registerType(SlotCheatsCollector);
    builder.registerType(LocalSlotCheatsProvider).as(ISlotCheatsProvider);
    builder.registerType(ServerSlotCheatsProvider).as(ISlotCheatsProvider);
    builder.registerType(UserSaveCheatsProvider).as(ISlotCheatsProvider);

    builder.registerType(SlotCheatApplier);
    builder.registerType(CheatValueSourceApplier).as(ICheatSourceApplier);
    builder.registerType(UserSaveSourceApplier).as(ICheatSourceApplier);
    builder.registerType(ScfCheatController).as(ICheatSourceApplier);

    builder.registerType(MachineCheatStepsApplier);
    builder.registerType(SpinCheatValueStepHandler).as(IMachineCheatStepHandler);
    builder.registerType(DoSpinStepHandler).as(IMachineCheatStepHandler);
    builder.registerType(ApplyUserSaveStepHandler).as(IMachineCheatStepHandler);
    builder.registerType(ApplySharedUserSaveStepHandler).as(IMachineCheatStepHandler);
  }
}
