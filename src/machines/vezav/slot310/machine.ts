import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import { ExternalBonusGameType } from '#framework/enums/ExternalBonusGameType';
import { pickBonus310, wheelBonus310 } from '../../bonus/bonus310/bonus310';
import { registerExternalBonusGames } from '../../bonus/external/BonusGameController';
import * as kit from '../../kit';
import * as map from './map';
import * as data from './mapData';
import * as miniMap from './miniMap';
import { slot310Jackpots, slot310Scene } from './Slot310.scene';

const { SCATTER, END_OF_FREE_SPINS } = kit.GameStateMachineStates;

export class Slot310SlotParams extends kit.StandardSlotParams {
  override lineCount = 1;
  override footerType = kit.FooterType.WithoutLines;
}

export class StopToNothing extends kit.partTransition(data.hasFoundNothing) {}
export class Slot310StateMachineBehavior extends kit.stateBehavior('NothingWin', StopToNothing) {}
export class StopToFinalRow extends kit.partTransition(data.hasReachedShore) {}
export class Slot310FinalRowStateMachineBehavior extends kit.stateBehavior('FinalRow', StopToFinalRow) {}

export class Slot310Footer extends kit.FreeSpinCounterFooter {}
export class Slot310FooterComponent extends kit.FooterComponent {
  constructor() {
    super(Slot310Footer);
  }
}

/** The map has a counter of its own for the free spins. */
export class Slot310FreeSpinsCounterObjectProvider implements kit.IFreeSpinsCounterObjectProvider {
  private readonly nodes = kit.slotNodes(slot310Scene);

  getCounterObject() {
    return this.nodes.fs_count;
  }
}

/** They are the places of the games in the machine's module. */
export enum Slot310BonusType {
  WheelBonus,
  PickBonus,
}
export class Slot310BonusGameTypeProvider implements kit.ISlotBonusGameTypeProvider {
  private readonly types = new Map([
    [Slot310BonusType.WheelBonus, ExternalBonusGameType.DedeZezoWheelBonus],
    [Slot310BonusType.PickBonus, ExternalBonusGameType.DedeZezoPickBonus],
  ]);

  getBonusGameType(type: Slot310BonusType) {
    return this.types.get(type) ?? ExternalBonusGameType.DedeZezoWheelBonus;
  }
}

// The map shows what a spin wins, so the reels have no animations of their own.

export class Slot310NoBonusAnimationComponent extends kit.BonusComponent {
  protected override createBonusAnimation() {
    return new EmptyIntervalAction();
  }
}
export class Slot310NoLineAnimationComponent extends kit.RegularSpinComponent {
  protected override createLineAnimation() {
    return new EmptyIntervalAction();
  }

  protected override createAutoSpinsLineAnimation() {
    return new EmptyIntervalAction();
  }
}
export class Slot310NoScatterLineAnimationComponent extends kit.ScatterComponent {
  protected override buildScatterLineAnimation() {
    return new EmptyIntervalAction();
  }
}
export class Slot310FreeSpinsComponent extends kit.FreeSpinsComponent {
  protected override buildFreeSpinLineAction() {
    return new EmptyIntervalAction();
  }
}

export class Slot310MapModule extends kit.StandardSlotModule {
  protected override readonly slotParams = Slot310SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    this.registerTileMapConfiguration(builder);
    builder.registerType(kit.MaxLinesBetManager).as(kit.GameFeatureManager);
    builder.registerType(Slot310FooterComponent).as(kit.FreeSpinsFooterController);
    builder.registerType(Slot310FreeSpinsCounterObjectProvider).as(kit.IFreeSpinsCounterObjectProvider);
    builder.registerType(kit.LateWinMessageComponent).as(kit.WinMessageComponent);
  }

  protected override registerStateMachine(builder: ContainerBuilder) {
    this.behaviors(builder, Slot310FinalRowStateMachineBehavior, Slot310StateMachineBehavior);
  }

  protected override registerBonus(builder: ContainerBuilder) {
    registerExternalBonusGames(builder, wheelBonus310, pickBonus310);
  }

  protected override registerBonusResponseModifier(builder: ContainerBuilder) {
    builder.registerModule(new kit.ExternalBonusGameModule());
    builder.registerType(data.Slot310DynamicIconsModifier).as(kit.ISpinMappingModifier);
    builder.registerType(Slot310BonusGameTypeProvider).as(kit.ISlotBonusGameTypeProvider);
  }

  protected override registerAnimationComponents(builder: ContainerBuilder) {
    builder.registerType(Slot310NoBonusAnimationComponent).as(kit.BonusComponent);
    builder.registerType(Slot310NoLineAnimationComponent).as(kit.RegularSpinComponent);
    builder.registerType(Slot310NoScatterLineAnimationComponent).as(kit.ScatterComponent);
    builder.registerType(Slot310FreeSpinsComponent).as(kit.FreeSpinsComponent);
  }

  protected override registerWorkers(builder: ContainerBuilder) {
    this.registerNothingFlow(builder);
    this.worker(builder, 'FinalRow', miniMap.Slot310FinalRowWorker, 'FinalRow');
    builder.registerModule(new kit.FreeSpinPopupsCommonModule());
    builder.registerModule(new kit.SeparateFreeSpinPopupsModule());
    kit.showInStates(builder, {
      [SCATTER]: [kit.onCondition(kit.ConditionConstants.IS_FREE_SPINS, kit.FreeSpinsStartPopupWorker)],
      [END_OF_FREE_SPINS]: [kit.FreeSpinsEndPopupWorker],
    });
  }

  protected registerTileMapConfiguration(builder: ContainerBuilder) {
    builder.registerType(data.TileMapDataProvider).as(data.ITileMapRawDataProvider);
    builder.registerType(data.Slot310TileMapConverter).as(data.ITileMapConverter);
    builder.registerType(data.TileMapDataUpdater).as(data.ITileMapDataUpdater);
    builder.registerType(data.Slot310TileMapDataHolder).as(data.ITileMapDataProvider).as(kit.ISlotComponent);
    builder.registerType(data.TileMapResetService).as(data.ITileMapResetService);
    builder.registerType(map.Slot310WinLinePlayer).as(map.IWinLinePlayer);
  }

  protected registerNothingFlow(builder: ContainerBuilder) {
    this.worker(builder, 'Nothing', map.Slot310NothingWorker, 'NothingWin');
  }
}
export class Slot310Module extends Slot310MapModule {
  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new kit.JackpotPanelModule(slot310Jackpots));
  }
}

export class Slot310Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    const list = kit.SlotComponentsExtensions.applyCommonStart(this.withCommonEdits())
      .removeComponent(kit.FreeSpinsStartPopupComponent)
      .addComponents(
        map.Slot310TileMapSetupComponent,
        map.Slot310TreasureMapComponent,
        miniMap.Slot310MiniMapButtonController,
        kit.FreeSpinsIndicatorComponent,
        kit.BackgroundSwitchComponent,
        kit.InfoTooltipComponent,
        kit.RandomWinSoundComponent,
      );
    kit.SlotComponentsExtensions.addDefaultJackpotComponents(list);
  }
}

export const machine: kit.Machine = { module: Slot310Module, bootstrapper: Slot310Bootstrapper };
