import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ExtraWinType } from '../core/answers/ExtraWinType';
import { GameStateMachineStates } from '../core/states/GameStateMachineStates';
import { IConditionRegistrar } from '../core/states/ICondition';
import { IWorker } from '../core/states/IWorker';
import { IStateMachineStateController, WorkerStateMachineController } from '../core/states/stateControllers';
import { DefaultDenominationPaytables, IDenominationHelper } from './extraWins/DefaultDenominationPaytables';
import { ExtraWinHelper } from './extraWins/ExtraWinHelper';
import { ExtraWinPopupWorker } from './extraWins/ExtraWinPopupWorker';
import { ExtraWinConditionRegistrar, IExtraWinProvider, ResponseExtraWinProvider } from './extraWins/extraWinProviders';
import {
  BigWinPopupController,
  MegaWinPopupController,
  SuperWinPopupController,
  registerExtraWinPopup,
} from './extraWins/popups/extraWinPopupControllers';

/** What every machine has for its wins. */
export class WinsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(DefaultDenominationPaytables).as(IDenominationHelper);
    builder.registerType(ResponseExtraWinProvider).as(IExtraWinProvider);
    builder.registerType(ExtraWinConditionRegistrar).as(IConditionRegistrar);
    registerExtraWinPopup(builder, BigWinPopupController, ...ExtraWinHelper.BIG_WINS);
    registerExtraWinPopup(builder, MegaWinPopupController, ...ExtraWinHelper.MEGA_WINS);
    registerExtraWinPopup(builder, SuperWinPopupController, ExtraWinType.SuperWin);
    builder.register(IStateMachineStateController, (scope) =>
      scope.create(WorkerStateMachineController, scope.resolve(ExtraWinPopupWorker), GameStateMachineStates.EXTRA_WIN),
    );
  }
}

/** Runs the worker of the free-spins start popup when the machine enters its scatter state. */
export class FreeSpinsPopupTriggerModule extends Module {
  load(builder: ContainerBuilder) {
    builder.register(IStateMachineStateController, (scope) => {
      const worker = scope.resolve(IWorker, 'POPUP_TRIGGER_FREE_SPINS_SHOW_POPUP');
      return scope.create(WorkerStateMachineController, worker, GameStateMachineStates.SCATTER);
    });
  }
}
