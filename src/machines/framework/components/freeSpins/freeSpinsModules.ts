import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import type { FreeSpinsEndPopupData } from '../../core/messages/freeSpinsMessages';
import { GameStateMachineStates } from '../../core/states/GameStateMachineStates';
import { IWorker } from '../../core/states/IWorker';
import { ConditionConstants } from '../conditions/ConditionConstants';
import { closingBy } from '../popups/FeaturePopup';
import { PopupClosingStructureType } from '../popups/FeaturePopupLayout';
import { onCondition } from '../workers/compositeWorkers';
import { showInState } from '../workers/showInState';
import {
  FreeSpinsEndPopupDataProvider,
  FreeSpinsQuantityCalculator,
  FreeSpinsStartPopupDataProvider,
  IFreeSpinsCalculator,
  IFreeSpinsEndPopupDataProvider,
  IFreeSpinsStartPopupDataProvider,
  type StartFreeSpinsPopupDto,
} from './freeSpinsData';
import {
  FreeSpinsEndPopupController,
  FreeSpinsEndPopupControllerBase,
  FreeSpinsReTriggerPopupController,
  FreeSpinsStartPopupController,
  FreeSpinsStartReTriggerPopupControllerDecorator,
  IFreeSpinsEndPopupController,
  IFreeSpinsReTriggerPopupController,
  IFreeSpinsStartPopupController,
  ReTriggerFreeSpinsPopupController,
  StartFreeSpinsPopupControllerBase,
} from './freeSpinsPopups';
import { FreeSpinsEndPopupWorker, FreeSpinsStartPopupWorker } from './freeSpinsWorkers';

export const POPUP_TRIGGER_FREE_SPINS_SHOW_POPUP = 'POPUP_TRIGGER_FREE_SPINS_SHOW_POPUP';
export const POPUP_END_FREE_SPINS_SHOW_POPUP = 'POPUP_END_FREE_SPINS_SHOW_POPUP';

/** The data of the queued free-spins popups, and the workers that open them. */
export class FreeSpinPopupsCommonModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(FreeSpinsQuantityCalculator).as(IFreeSpinsCalculator);
    builder.registerType(FreeSpinsStartPopupDataProvider).as(IFreeSpinsStartPopupDataProvider);
    builder.registerType(FreeSpinsEndPopupDataProvider).as(IFreeSpinsEndPopupDataProvider);
    builder.registerType(FreeSpinsStartPopupWorker).as(IWorker, POPUP_TRIGGER_FREE_SPINS_SHOW_POPUP);
    builder.registerType(FreeSpinsEndPopupWorker).as(IWorker, POPUP_END_FREE_SPINS_SHOW_POPUP);
  }
}

/** The openers of the start, re-trigger and end popups, each with a scene of its own. */
export class SeparateFreeSpinPopupsModule extends Module {
  constructor(private readonly closingType = PopupClosingStructureType.AutoCloseWithButton) {
    super();
  }

  load(builder: ContainerBuilder) {
    const { closingType } = this;
    builder.registerType(
      FreeSpinsStartPopupController,
      closingBy<StartFreeSpinsPopupDto>(closingType, StartFreeSpinsPopupControllerBase),
    );
    builder
      .registerType(FreeSpinsReTriggerPopupController, closingBy(closingType, ReTriggerFreeSpinsPopupController))
      .as(IFreeSpinsReTriggerPopupController);
    builder.registerType(FreeSpinsStartReTriggerPopupControllerDecorator).as(IFreeSpinsStartPopupController);
    builder
      .registerType(
        FreeSpinsEndPopupController,
        closingBy<FreeSpinsEndPopupData>(closingType, FreeSpinsEndPopupControllerBase),
      )
      .as(IFreeSpinsEndPopupController);
  }
}

/** All that a machine needs whose workers show the free-spins popups, in the states in which most do. */
export class FreeSpinsModule extends SeparateFreeSpinPopupsModule {
  override load(builder: ContainerBuilder) {
    builder.registerModule(new FreeSpinPopupsCommonModule());
    super.load(builder);
    const start = onCondition(ConditionConstants.IS_FREE_SPINS, POPUP_TRIGGER_FREE_SPINS_SHOW_POPUP);
    showInState(builder, GameStateMachineStates.SCATTER, start);
    showInState(builder, GameStateMachineStates.END_OF_FREE_SPINS, POPUP_END_FREE_SPINS_SHOW_POPUP);
  }
}
