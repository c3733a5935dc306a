import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { AllWinIconsScaleAction } from '../../framework/components/winIcons/AllWinIconsScaleAction';
import { IResponseProvider } from '../../framework/core/answers/IResponseProvider';
import { GameStateMachineStates } from '../../framework/core/states/GameStateMachineStates';
import { callInState, StateMachineStateControllerBase } from '../../framework/core/states/stateControllers';
import { callOnTransition, TransitionControllerBase } from '../../framework/core/states/transitionControllers';
import { TransitionIndex } from '../../framework/core/states/TransitionIndex';
import {
  EndOfFreeSpinsTransition,
  InitGameToFreeSpinRecovery,
  ScatterToFreeSpin,
} from '../../framework/core/states/transitions';
import { EngineActions } from '../../framework/wins/spins/EngineActions';
import { AverageBetCorrector } from '../common/AverageBetCorrector';
import { ScatterActionProvider } from './book';
import { ManualMultiEngineFakeReelsController, StickyWatermarkController } from './progress';
import { WIN_LINES_ACTION } from './states';

const { END_OF_FREE_SPINS, FREE_SPIN, FREE_SPIN_RECOVERY, INIT_GAME, SCATTER } = GameStateMachineStates;

/** Gives the reels, the bet and the panel back to the regular spins. */
export class FreeSpinsEndActionProvider {
  private readonly fakeReels = inject(ManualMultiEngineFakeReelsController);
  private readonly averageBet = inject(AverageBetCorrector);
  private readonly watermarks = inject(StickyWatermarkController);

  async endFreeSpinsAsync(_token: CancellationToken) {
    this.fakeReels.manualUpdateFakeReels(0);
    this.averageBet.resetTotalBet();
    this.watermarks.restore();
  }
}

export class Slot270EndFreeSpinsTransitionController extends callOnTransition(
  WIN_LINES_ACTION,
  END_OF_FREE_SPINS,
  EndOfFreeSpinsTransition,
  FreeSpinsEndActionProvider,
  (actions, token) => actions.endFreeSpinsAsync(token),
) {}

/** Lets the reels of free spins turn with the icons that the progress has left. */
abstract class FreeSpinReelsTransitionController extends TransitionControllerBase {
  private readonly fakeReels = inject(ManualMultiEngineFakeReelsController);
  private readonly averageBet = inject(AverageBetCorrector);

  buildTransitionAction(): AbstractAction {
    return new FuncIntervalAction(() => {
      this.fakeReels.updateFakeReels();
      this.averageBet.setAverageBetFromCurrentModeId();
    });
  }
}
export class Slot270FreeSpinsRecoveryTransitionController extends FreeSpinReelsTransitionController {
  getTransitionIndex() {
    return TransitionIndex.create(INIT_GAME, FREE_SPIN_RECOVERY, InitGameToFreeSpinRecovery);
  }
}
export class Slot270BookToFreeSpinsTransitionController extends FreeSpinReelsTransitionController {
  getTransitionIndex() {
    return TransitionIndex.create(SCATTER, FREE_SPIN, ScatterToFreeSpin);
  }
}

export class Slot270IconsScaleActionStateController extends StateMachineStateControllerBase {
  readonly stateName = WIN_LINES_ACTION;
  private readonly engineActions = inject(EngineActions);
  private readonly responses = inject(IResponseProvider);

  getStateEnterAction() {
    const sound = this.engineActions.soundModel.getWinSound();
    return this.engineActions.overWins(
      this.responses.current,
      ({ engine, winLines, viewReels, config }) =>
        new AllWinIconsScaleAction(engine, winLines, viewReels, config, sound),
    );
  }
}

export class Slot270ScatterGameStateController extends callInState(SCATTER, ScatterActionProvider, (scatters, token) =>
  scatters.getScatterActionsAsync(token),
) {}
