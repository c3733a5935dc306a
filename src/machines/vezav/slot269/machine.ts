import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { SeriesAction } from '#engine/scene/actions/SequenceInterval';
import * as kit from '../../kit';
import * as chips from './chipServices';
import { Slot269ReSpinsController, StickyChipsComponent } from './components';
import {
  GoodFortuneController,
  GoodFortuneLoadTransitionController,
  GoodFortuneStopTransitionController,
  IGoodFortuneController,
  Slot269StateMachineBehavior,
} from './goodFortune';
import {
  ChipsConfig,
  IChipsConfig,
  LandingIconsConfig,
  RegularEngineIndexConfig,
  cashIcons,
  emptyIcon,
  jackpotNames,
} from './Slot269Config';
import { IStartFinishPopupsController, StartFinishPopupsController } from './StartFinishPopupsController';
import { IStickyChipsControl, StickyChipsControl } from './StickyChipsControl';
import { IFireworksController, StickyChipsController } from './StickyChipsController';

const { STOP, BEGIN_RESPINS, RESPINS } = kit.GameStateMachineStates;

export class FireworksTransitionController extends kit.callOnTransition(
  STOP,
  RESPINS,
  kit.StopToReSpin,
  IFireworksController,
  (fireworks, token) => fireworks.showExplosionsAsync(token),
) {}

/** The spin that starts the re-spins may also win on lines, which are shown before any firework. */
export class Slot269FreeSpinsComponent extends kit.FreeSpinsComponent {
  private readonly fireworks = inject(FireworksTransitionController);

  override initialize() {
    super.initialize();
    this.setWayAction(STOP, BEGIN_RESPINS, (response) => {
      const lines = this.createShortLineAnimation(response, this.soundModel);
      return new SeriesAction([lines, this.fireworks.buildTransitionAction()]);
    });
  }
}

export class Slot269Module extends kit.StandardSlotModule {
  protected override registerConfiguration(builder: ContainerBuilder) {
    this.section(builder, RegularEngineIndexConfig);
    this.section(builder, LandingIconsConfig, kit.ILandingIconsConfig);
    builder.registerType(ChipsConfig).as(IChipsConfig);
  }

  protected override registerStateMachine(builder: ContainerBuilder) {
    this.behaviors(builder, Slot269StateMachineBehavior);
    builder.registerType(GoodFortuneController).as(IGoodFortuneController);
    builder.registerType(kit.SlotStopActionProvider).as(kit.ISlotActionProvider);
    builder.registerType(GoodFortuneLoadTransitionController).as(kit.ITransitionController);
    builder.registerType(GoodFortuneStopTransitionController).as(kit.ITransitionController);
    builder.registerType(FireworksTransitionController).asSelf().as(kit.ITransitionController);
  }

  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new kit.JackpotPanelModule(jackpotNames));
  }

  protected override registerAnimationComponents(builder: ContainerBuilder) {
    builder.registerType(Slot269FreeSpinsComponent).as(kit.FreeSpinsComponent);
  }

  protected override buildLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, [kit.LandingIconType.Scatter, kit.LandingIconType.CashIcons]);
  }

  protected override registerCashIcons(builder: ContainerBuilder) {
    builder.registerType(kit.DefaultCashIconsController).as(kit.ICashIconsController);
    builder.registerType(kit.CashIconsValueComponent, cashIcons);
    builder.registerType(chips.CellPositions).asSelf().as(chips.IChipPositionCalculator);
    builder.registerType(chips.ChipValuesProvider).as(chips.IChipValuesProvider);
    builder.registerType(chips.IconsModifier).asSelf().as(chips.IIconsModifier);
    builder.registerType(StickyChipsControl).asSelf().as(IStickyChipsControl);
    builder.registerType(StickyChipsController).asSelf().as(IFireworksController);
  }

  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new kit.ReSpinsModule(Slot269ReSpinsController));
    builder.registerType(StartFinishPopupsController).as(IStartFinishPopupsController);
    builder.register(kit.IStartReSpinPopupController, (scope) => {
      const popups = scope.resolve(IStartFinishPopupsController);
      return { showPopupAsync: (token) => popups.showStartPopupAsync(token) };
    });
    builder.register(kit.IEndReSpinPopupController, (scope) => {
      const popups = scope.resolve(IStartFinishPopupsController);
      return { showPopupAsync: (token) => popups.showFinishPopupAsync(token) };
    });
    builder.registerType(kit.ReSpinsWinMessageComponent).as(kit.WinMessageComponent);
  }
}

export class Slot269Bootstrapper extends kit.ClassicSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .removeComponent(kit.WildActivatorComponent)
      .insertAfter(kit.IconAnimationsComponent, kit.AspectRatioScaleComponent)
      .insertAfter(kit.StartPopupComponent, kit.FreeSpinsStartPopupComponent)
      .insertAfter(kit.LandingAnimatorsComponent, kit.IconAnimationsComponent)
      .insertAfter(kit.DefaultReelEngineAndIconsSelector, kit.ReelEngineComponentBase)
      .addComponents(kit.CashIconsValueComponent, kit.FeatureBetComponent, StickyChipsComponent);
    kit.SlotComponentsExtensions.addDefaultJackpotComponents(this.bootstrapper)
      .addComponents(kit.BackgroundSwitchComponent, kit.RandomWinSoundComponent, kit.InfoTooltipComponent)
      .addComponent(kit.FullReelsComponent, [cashIcons, emptyIcon]);
  }
}

export const machine: kit.Machine = { module: Slot269Module, bootstrapper: Slot269Bootstrapper };
