import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { SeriesAction } from '#engine/scene/actions/SequenceInterval';
import { DefaultCashIconsController, ICashIconsController } from '../../framework/components/cash/CashIconsController';
import { CashIconsValueComponent } from '../../framework/components/cash/CashIconsValueComponent';
import { DefaultReelEngineAndIconsSelector } from '../../framework/components/engines/multiEnginePieces';
import { JackpotPanelModule } from '../../framework/components/jackpots/JackpotPanelModule';
import {
  IconAnimationsComponent,
  LandingAnimatorsComponent,
} from '../../framework/components/landing/landingComponents';
import {
  ILandingIconsConfig,
  LandingIconType,
  registerLandingIcons,
} from '../../framework/components/landing/landingIcons';
import { FreeSpinsStartPopupComponent } from '../../framework/components/popups/FreeSpinsStartPopupComponent';
import { StartPopupComponent } from '../../framework/components/popups/startSlot';
import { ReSpinsModule } from '../../framework/components/reSpins/reSpinsModules';
import {
  IEndReSpinPopupController,
  IStartReSpinPopupController,
} from '../../framework/components/reSpins/reSpinsPopups';
import { ReSpinsWinMessageComponent } from '../../framework/components/reSpins/ReSpinsWinMessageComponent';
import { BackgroundSwitchComponent } from '../../framework/components/switchers/backgroundSwitchers';
import { InfoTooltipComponent } from '../../framework/components/tooltips/tooltipComponents';
import type { Machine } from '../../framework/core/game/Machine';
import { GameStateMachineStates } from '../../framework/core/states/GameStateMachineStates';
import { callOnTransition, ITransitionController } from '../../framework/core/states/transitionControllers';
import { StopToReSpin } from '../../framework/core/states/transitions';
import { ReelEngineComponentBase } from '../../framework/reels/components/ReelEngineComponentBase';
import { AspectRatioScaleComponent } from '../../framework/screen/scene/AspectRatioScaleComponent';
import { RandomWinSoundComponent } from '../../framework/wins/sounds/winSounds';
import { FreeSpinsComponent } from '../../framework/wins/spins/FreeSpinsComponent';
import { ISlotActionProvider } from '../../framework/wins/spins/ISlotActionProvider';
import { SlotStopActionProvider } from '../../framework/wins/spins/spinActionProviders';
import { WinMessageComponent } from '../../framework/wins/spins/WinMessageComponent';
import { WildActivatorComponent } from '../../framework/wins/wilds/WildActivatorComponent';
import { SlotComponentsExtensions } from '../common/assembly/SlotComponentsExtensions';
import { ClassicSlotBootstrapper } from '../common/assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../common/assembly/StandardSlotModule';
import * as chips from './chipServices';
import { FeatureBetComponent, Slot269ReSpinsController, StickyChipsComponent } from './components';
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
  jackpotNames,
} from './Slot269Config';
import { IStartFinishPopupsController, StartFinishPopupsController } from './StartFinishPopupsController';
import { IStickyChipsControl, StickyChipsControl } from './StickyChipsControl';
import { IFireworksController, StickyChipsController } from './StickyChipsController';

const { STOP, BEGIN_RESPINS, RESPINS } = GameStateMachineStates;

export class FireworksTransitionController extends callOnTransition(
  STOP,
  RESPINS,
  StopToReSpin,
  IFireworksController,
  (fireworks, token) => fireworks.showExplosionsAsync(token),
) {}

/** The spin that starts the re-spins may also win on lines, which are shown before any firework. */
export class Slot269FreeSpinsComponent extends FreeSpinsComponent {
  private readonly fireworks = inject(FireworksTransitionController);

  override initialize() {
    super.initialize();
    this.setWayAction(STOP, BEGIN_RESPINS, (response) => {
      const lines = this.createShortLineAnimation(response, this.soundModel);
      return new SeriesAction([lines, this.fireworks.buildTransitionAction()]);
    });
  }
}

export class Slot269Module extends StandardSlotModule {
  protected override registerConfiguration(builder: ContainerBuilder) {
    this.section(builder, RegularEngineIndexConfig);
    this.section(builder, LandingIconsConfig, ILandingIconsConfig);
    builder.registerType(ChipsConfig).as(IChipsConfig);
  }

  protected override registerStateMachine(builder: ContainerBuilder) {
    this.behaviors(builder, Slot269StateMachineBehavior);
    builder.registerType(GoodFortuneController).as(IGoodFortuneController);
    builder.registerType(SlotStopActionProvider).as(ISlotActionProvider);
    builder.registerType(GoodFortuneLoadTransitionController).as(ITransitionController);
    builder.registerType(GoodFortuneStopTransitionController).as(ITransitionController);
    builder.registerType(FireworksTransitionController).asSelf().as(ITransitionController);
  }

  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new JackpotPanelModule(jackpotNames));
  }

  protected override registerAnimationComponents(builder: ContainerBuilder) {
    builder.registerType(Slot269FreeSpinsComponent).as(FreeSpinsComponent);
  }

  protected override buildLandingAnimation(builder: ContainerBuilder) {
    registerLandingIcons(builder, [LandingIconType.Scatter, LandingIconType.CashIcons]);
  }

  protected override registerCashIcons(builder: ContainerBuilder) {
    builder.registerType(DefaultCashIconsController).as(ICashIconsController);
    builder.registerType(CashIconsValueComponent, cashIcons);
    builder.registerType(chips.CellPositions).asSelf().as(chips.IChipPositionCalculator);
    builder.registerType(chips.ChipValuesProvider).as(chips.IChipValuesProvider);
    builder.registerType(chips.IconsModifier).asSelf().as(chips.IIconsModifier);
    builder.registerType(StickyChipsControl).asSelf().as(IStickyChipsControl);
    builder.registerType(StickyChipsController).asSelf().as(IFireworksController);
  }

  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new ReSpinsModule(Slot269ReSpinsController));
    builder.registerType(StartFinishPopupsController).as(IStartFinishPopupsController);
    builder.register(IStartReSpinPopupController, (scope) => {
      const popups = scope.resolve(IStartFinishPopupsController);
      return { showPopupAsync: (token) => popups.showStartPopupAsync(token) };
    });
    builder.register(IEndReSpinPopupController, (scope) => {
      const popups = scope.resolve(IStartFinishPopupsController);
      return { showPopupAsync: (token) => popups.showFinishPopupAsync(token) };
    });
    builder.registerType(ReSpinsWinMessageComponent).as(WinMessageComponent);
  }
}

export class Slot269Bootstrapper extends ClassicSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .removeComponent(WildActivatorComponent)
      .insertAfter(IconAnimationsComponent, AspectRatioScaleComponent)
      .insertAfter(StartPopupComponent, FreeSpinsStartPopupComponent)
      .insertAfter(LandingAnimatorsComponent, IconAnimationsComponent)
      .insertAfter(DefaultReelEngineAndIconsSelector, ReelEngineComponentBase)
      .addComponents(CashIconsValueComponent, FeatureBetComponent, StickyChipsComponent);
    SlotComponentsExtensions.addDefaultJackpotComponents(this.bootstrapper).addComponents(
      BackgroundSwitchComponent,
      RandomWinSoundComponent,
      InfoTooltipComponent,
    );
  }
}

export const machine: Machine = { module: Slot269Module, bootstrapper: Slot269Bootstrapper };
