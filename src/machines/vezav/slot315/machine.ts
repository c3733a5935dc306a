import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { MultiEngineIconModelComponent } from '../../framework/components/cash/MultiEngineIconModelComponent';
import { ConditionConstants } from '../../framework/components/conditions/ConditionConstants';
import { FreeSpinPopupsCommonModule } from '../../framework/components/freeSpins/freeSpinsModules';
import {
  FreeSpinsEndPopupController,
  FreeSpinsStartPopupController,
  IFreeSpinsEndPopupController,
  IFreeSpinsStartPopupController,
} from '../../framework/components/freeSpins/freeSpinsPopups';
import {
  FreeSpinsEndPopupWorker,
  FreeSpinsStartPopupWorker,
} from '../../framework/components/freeSpins/freeSpinsWorkers';
import { onCondition } from '../../framework/components/workers/compositeWorkers';
import { showInState } from '../../framework/components/workers/showInState';
import { IMultiEngineSlotParams } from '../../framework/core/config/IMultiEngineSlotParams';
import type { Machine } from '../../framework/core/game/Machine';
import { GameStateMachineStates as States } from '../../framework/core/states/GameStateMachineStates';
import { IConditionRegistrar } from '../../framework/core/states/ICondition';
import {
  ISpinMappingModifier,
  IStartGameMappingModifier,
  StartGameSpinResponseModifier,
} from '../../framework/net/conversion/modifiers';
import { IconModelComponent } from '../../framework/reels/components/IconModelComponent';
import { MultiEngineIconsOrderingComponent } from '../../framework/reels/components/IconsDrawOrderComponent';
import { ReelEngineComponentBase } from '../../framework/reels/components/ReelEngineComponentBase';
import { ResponseModifiersModule } from '../../framework/wins/answers/ResponseModifiersModule';
import { LinesEnvironmentComponent } from '../../framework/wins/lines/LinesEnvironmentComponent';
import { FreeSpinsModeSoundComponent } from '../../framework/wins/sounds/soundSwitchers';
import { SlotStartSoundComponent } from '../../framework/wins/sounds/startSounds';
import { RandomWinSoundComponent } from '../../framework/wins/sounds/winSounds';
import { RegularSpinComponent } from '../../framework/wins/spins/RegularSpinComponent';
import { WinMessageComponent } from '../../framework/wins/spins/WinMessageComponent';
import { WildActivatorComponent } from '../../framework/wins/wilds/WildActivatorComponent';
import { ClassicSlotBootstrapper } from '../common/assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../common/assembly/StandardSlotModule';
import * as features from './features';
import * as reels from './reels';
import { Slot315IconsOrderConfig, Slot315LinesConfig, Slot315ReelsMappingConfig } from './Slot315Config';
import { Slot315RegularSpinComponent } from './winLines';

export class Slot315Module extends StandardSlotModule {
  protected override readonly slotParams = reels.Slot315SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    this.section(builder, Slot315IconsOrderConfig);
    this.section(builder, Slot315LinesConfig);
    this.section(builder, Slot315ReelsMappingConfig);
    builder.registerType(reels.Slot315MultiEngineParams).as(IMultiEngineSlotParams);
    builder.registerType(reels.Slot315ReelEngineComponent).as(ReelEngineComponentBase);
    builder.registerType(reels.Slot315LineModelProvider).as(LinesEnvironmentComponent);
    builder.registerType(MultiEngineIconModelComponent).as(IconModelComponent);
    builder.register(
      MultiEngineIconsOrderingComponent,
      (scope) => new MultiEngineIconsOrderingComponent(scope.resolve(Slot315IconsOrderConfig).iconsOrderList),
    );
    builder.registerType(FreeSpinsModeSoundComponent, 1, ['free_spins_bg', 'reels_spin', 'respins_music']);
    builder.registerType(features.Slot315WinMessageComponent).as(WinMessageComponent);
    builder.registerType(features.Slot315ConditionRegistrar).as(IConditionRegistrar);
  }
  protected override registerBonusResponseModifier(builder: ContainerBuilder) {
    builder.registerModule(new ResponseModifiersModule());
    builder.registerType(reels.Slot315SpinResponseModifier).as(ISpinMappingModifier);
    builder.registerType(StartGameSpinResponseModifier).as(IStartGameMappingModifier);
  }
  protected override registerAnimationComponents(builder: ContainerBuilder) {
    builder.registerType(Slot315RegularSpinComponent).as(RegularSpinComponent);
  }
  protected override registerExtraFreeSpins(builder: ContainerBuilder) {
    builder.registerModule(new FreeSpinPopupsCommonModule());
    builder
      .registerType(FreeSpinsStartPopupController, features.Slot315StartFreeSpinsPopupController)
      .as(IFreeSpinsStartPopupController);
    builder
      .registerType(FreeSpinsEndPopupController, features.Slot315FreeSpinsEndPopupController)
      .as(IFreeSpinsEndPopupController);
  }
  protected override registerWorkers(builder: ContainerBuilder) {
    const { IS_SCATTER_GAME, IS_COINS_WIN } = features.Slot315Conditions;
    showInState(builder, States.STOP, features.Slot315UpdateWorker);
    showInState(
      builder,
      States.SCATTER,
      onCondition(IS_SCATTER_GAME, features.Slot315ScatterGamePopupWorker),
      onCondition(IS_COINS_WIN, features.Slot315CoinsWinWorker),
      onCondition(ConditionConstants.IS_FREE_SPINS, FreeSpinsStartPopupWorker),
    );
    showInState(builder, States.END_OF_FREE_SPINS, FreeSpinsEndPopupWorker);
  }
}

export class Slot315Bootstrapper extends ClassicSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .removeComponent(WildActivatorComponent)
      .addComponents(
        features.Slot315BackgroundComponent,
        features.Slot315Accumulator,
        MultiEngineIconsOrderingComponent,
        FreeSpinsModeSoundComponent,
        RandomWinSoundComponent,
        SlotStartSoundComponent,
      );
  }
}

export const machine: Machine = { module: Slot315Module, bootstrapper: Slot315Bootstrapper };
