import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ISlotComponent } from '../../core/components/ISlotComponent';
import { GameStateMachineStates } from '../../core/states/GameStateMachineStates';
import { IWorker } from '../../core/states/IWorker';
import { FreeSpinsComponent } from '../../wins/spins/FreeSpinsComponent';
import { RespinCounterPanelComponent } from '../counters/counterPanels';
import type { FeaturePopupClass } from '../popups/FeaturePopup';
import { PopupClosingStructureType } from '../popups/FeaturePopupLayout';
import { showInState } from '../workers/showInState';
import { IReSpinsController } from './IReSpinsController';
import { MultiEngineRespinsAnimationComponent } from './MultiEngineRespinsAnimationComponent';
import { ReSpinsControllerBase } from './ReSpinsControllerBase';
import {
  EndReSpinPopupDataProvider,
  IEndReSpinPopupDataProvider,
  IStartReSpinPopupDataProvider,
  StartReSpinPopupDataProvider,
  type StartReSpinPopupDto,
} from './reSpinsData';
import * as popups from './reSpinsPopups';
import {
  PlayedReSpinWorker,
  ReSpinsBeginWorker,
  ReSpinsEndWorker,
  ReSpinsPreProcessWorker,
  ReSpinsProcessWorker,
  ReSpinsRecoveryWorker,
} from './reSpinsWorkers';

export const POPUP_TRIGGER_RE_SPINS_SHOW_POPUP = 'POPUP_TRIGGER_RE_SPINS_SHOW_POPUP';
export const POPUP_END_RE_SPINS_SHOW_POPUP = 'POPUP_END_RE_SPINS_SHOW_POPUP';

const { AutoClose, ButtonClose, AutoCloseWithButton } = PopupClosingStructureType;

/** The data of the queued re-spin popups, and the workers that open them. */
export class ReSpinPopupsCommonModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(StartReSpinPopupDataProvider).as(IStartReSpinPopupDataProvider);
    builder.registerType(EndReSpinPopupDataProvider).as(IEndReSpinPopupDataProvider);
    builder.registerType(popups.EndReSpinsPopupWorker).as(IWorker, POPUP_END_RE_SPINS_SHOW_POPUP);
    builder.registerType(popups.TriggerReSpinsPopupWorker).as(IWorker, POPUP_TRIGGER_RE_SPINS_SHOW_POPUP);
  }
}

abstract class ClosingPopupModule extends Module {
  constructor(protected readonly closingType = AutoCloseWithButton) {
    super();
  }
}

export class SingleStructureReSpinsStartPopupModule extends ClosingPopupModule {
  protected readonly controllers: Record<PopupClosingStructureType, FeaturePopupClass<StartReSpinPopupDto>> = {
    [AutoClose]: popups.SingleStructureReSpinsStartPopupAutoCloseController,
    [ButtonClose]: popups.SingleStructureReSpinsStartPopupButtonCloseController,
    [AutoCloseWithButton]: popups.SingleStructureReSpinsStartPopupAutoButtonCloseController,
  };

  load(builder: ContainerBuilder) {
    builder
      .registerType(popups.ReSpinsStartPopupController, this.controllers[this.closingType])
      .as(popups.IStartReSpinPopupController);
  }
}

export class SingleStructureReSpinsStartPopupModuleWithModes extends SingleStructureReSpinsStartPopupModule {
  protected override readonly controllers = {
    [AutoClose]: popups.SingleStructureReSpinsStartPopupAutoCloseControllerWithModes,
    [ButtonClose]: popups.SingleStructureReSpinsStartPopupButtonCloseControllerWithModes,
    [AutoCloseWithButton]: popups.SingleStructureReSpinsStartPopupAutoButtonCloseControllerWithModes,
  };
}

export class SingleStructureReSpinsEndPopupModule extends ClosingPopupModule {
  load(builder: ContainerBuilder) {
    const controller = {
      [AutoClose]: popups.SingleStructureReSpinsEndPopupAutoCloseController,
      [ButtonClose]: popups.SingleStructureReSpinsEndPopupButtonCloseController,
      [AutoCloseWithButton]: popups.SingleStructureReSpinsEndPopupAutoButtonCloseController,
    }[this.closingType];
    builder.registerType(popups.ReSpinsEndPopupController, controller).as(popups.IEndReSpinPopupController);
  }
}

/**
 * All that a machine needs for re-spins: both popups, the counter, and the steps of a controller in the four states.
 * A machine gives its own controller, or registers its own pieces afterwards.
 */
export class ReSpinsModule extends Module {
  constructor(
    private readonly controller: new () => IReSpinsController = ReSpinsControllerBase,
    private readonly closingType = AutoCloseWithButton,
  ) {
    super();
  }

  load(builder: ContainerBuilder) {
    builder.registerModule(new ReSpinPopupsCommonModule());
    builder.registerModule(new SingleStructureReSpinsStartPopupModule(this.closingType));
    builder.registerModule(new SingleStructureReSpinsEndPopupModule(this.closingType));
    builder.registerType(this.controller).asSelf().as(IReSpinsController);
    builder.register(ISlotComponent, (scope) => scope.resolve(RespinCounterPanelComponent)).externallyOwned();
    showInState(builder, GameStateMachineStates.BEGIN_RESPINS, ReSpinsPreProcessWorker, ReSpinsBeginWorker);
    showInState(builder, GameStateMachineStates.RESPINS, PlayedReSpinWorker);
    showInState(builder, GameStateMachineStates.RESPINS_RECOVERY, ReSpinsRecoveryWorker);
    showInState(builder, GameStateMachineStates.END_OF_RESPINS, ReSpinsProcessWorker, ReSpinsEndWorker);
  }
}

/** The same for a component that plays the free spins as well. */
export class ReSpinsComponentModule extends ReSpinsModule {
  constructor(
    private readonly component: new () => MultiEngineRespinsAnimationComponent = MultiEngineRespinsAnimationComponent,
    closingType?: PopupClosingStructureType,
  ) {
    super(component, closingType);
  }

  override load(builder: ContainerBuilder) {
    super.load(builder);
    builder.register(FreeSpinsComponent, (scope) => scope.resolve(this.component)).externallyOwned();
  }
}
