import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';
import * as features from './features';
import * as reels from './reels';
import { Slot315IconsOrderConfig, Slot315LinesConfig, Slot315ReelsMappingConfig } from './Slot315Config';
import { Slot315RegularSpinComponent } from './winLines';

const States = kit.GameStateMachineStates;

export class Slot315Module extends kit.StandardSlotModule {
  protected override readonly slotParams = reels.Slot315SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    this.section(builder, Slot315IconsOrderConfig);
    this.section(builder, Slot315LinesConfig);
    this.section(builder, Slot315ReelsMappingConfig);
    builder.registerType(reels.Slot315MultiEngineParams).as(kit.IMultiEngineSlotParams);
    builder.registerType(reels.Slot315ReelEngineComponent).as(kit.ReelEngineComponentBase);
    builder.registerType(reels.Slot315LineModelProvider).as(kit.LinesEnvironmentComponent);
    builder.registerType(kit.MultiEngineIconModelComponent).as(kit.IconModelComponent);
    builder.register(
      kit.MultiEngineIconsOrderingComponent,
      (scope) => new kit.MultiEngineIconsOrderingComponent(scope.resolve(Slot315IconsOrderConfig).iconsOrderList),
    );
    builder.registerType(kit.FreeSpinsModeSoundComponent, 1, ['free_spins_bg', 'reels_spin', 'respins_music']);
    builder.registerType(features.Slot315WinMessageComponent).as(kit.WinMessageComponent);
    builder.registerType(features.Slot315ConditionRegistrar).as(kit.IConditionRegistrar);
  }

  protected override registerBonusResponseModifier(builder: ContainerBuilder) {
    builder.registerModule(new kit.ResponseModifiersModule());
    builder.registerType(reels.Slot315SpinResponseModifier).as(kit.ISpinMappingModifier);
    builder.registerType(kit.StartGameSpinResponseModifier).as(kit.IStartGameMappingModifier);
  }

  protected override registerAnimationComponents(builder: ContainerBuilder) {
    builder.registerType(Slot315RegularSpinComponent).as(kit.RegularSpinComponent);
    builder.registerType(features.Slot315ScatterComponent).as(kit.ScatterComponent);
  }

  protected override registerExtraFreeSpins(builder: ContainerBuilder) {
    builder.registerModule(new kit.FreeSpinPopupsCommonModule());
    builder
      .registerType(kit.FreeSpinsStartPopupController, features.Slot315StartFreeSpinsPopupController)
      .as(kit.IFreeSpinsStartPopupController);
    builder
      .registerType(kit.FreeSpinsEndPopupController, features.Slot315FreeSpinsEndPopupController)
      .as(kit.IFreeSpinsEndPopupController);
  }

  protected override registerWorkers(builder: ContainerBuilder) {
    const { IS_SCATTER_GAME, IS_COINS_WIN } = features.Slot315Conditions;
    kit.showInState(builder, States.STOP, features.Slot315UpdateWorker);
    kit.showInState(
      builder,
      States.SCATTER,
      kit.onCondition(IS_SCATTER_GAME, features.Slot315ScatterGamePopupWorker),
      kit.onCondition(IS_COINS_WIN, features.Slot315CoinsWinWorker),
      kit.onCondition(kit.ConditionConstants.IS_FREE_SPINS, kit.FreeSpinsStartPopupWorker),
    );
    kit.showInState(builder, States.END_OF_FREE_SPINS, kit.FreeSpinsEndPopupWorker);
  }
}

export class Slot315Bootstrapper extends kit.ClassicSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .removeComponent(kit.WildActivatorComponent)
      .addComponents(
        features.Slot315BackgroundComponent,
        features.Slot315Accumulator,
        kit.MultiEngineIconsOrderingComponent,
        kit.FreeSpinsModeSoundComponent,
        kit.RandomWinSoundComponent,
        kit.SlotStartSoundComponent,
      );
  }
}

export const machine: kit.Machine = { module: Slot315Module, bootstrapper: Slot315Bootstrapper };
