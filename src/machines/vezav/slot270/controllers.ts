import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import * as kit from '../../kit';
import { ScatterActionProvider } from './book';
import { ManualMultiEngineFakeReelsController, StickyWatermarkController } from './progress';
import { WIN_LINES_ACTION } from './states';

const { END_OF_FREE_SPINS, FREE_SPIN, FREE_SPIN_RECOVERY, INIT_GAME, SCATTER } = kit.GameStateMachineStates;

/** Gives the reels, the bet and the panel back to the regular spins. */
export class FreeSpinsEndActionProvider {
  private readonly fakeReels = inject(ManualMultiEngineFakeReelsController);
  private readonly averageBet = inject(kit.AverageBetCorrector);
  private readonly watermarks = inject(StickyWatermarkController);

  async endFreeSpinsAsync(_token: CancellationToken) {
    this.fakeReels.manualUpdateFakeReels(0);
    this.averageBet.resetTotalBet();
    this.watermarks.restore();
  }
}

const endFreeSpinsFrom = (state: string) =>
  kit.callOnTransition(
    state,
    END_OF_FREE_SPINS,
    kit.EndOfFreeSpinsTransition,
    FreeSpinsEndActionProvider,
    (actions, token) => actions.endFreeSpinsAsync(token),
  );
export class Slot270EndFreeSpinsTransitionController extends endFreeSpinsFrom(WIN_LINES_ACTION) {}
/** The last free spin may open the book, and then the series ends after it. */
export class Slot270BookToEndOfFreeSpinsTransitionController extends endFreeSpinsFrom(SCATTER) {}

/** Lets the reels of free spins turn with the icons that the progress has left. */
abstract class FreeSpinReelsTransitionController extends kit.TransitionControllerBase {
  private readonly fakeReels = inject(ManualMultiEngineFakeReelsController);
  private readonly averageBet = inject(kit.AverageBetCorrector);

  buildTransitionAction(): AbstractAction {
    return new FuncIntervalAction(() => {
      this.fakeReels.updateFakeReels();
      this.averageBet.setAverageBetFromCurrentModeId();
    });
  }
}
export class Slot270FreeSpinsRecoveryTransitionController extends FreeSpinReelsTransitionController {
  getTransitionIndex() {
    return kit.TransitionIndex.create(INIT_GAME, FREE_SPIN_RECOVERY, kit.InitGameToFreeSpinRecovery);
  }
}
export class Slot270BookToFreeSpinsTransitionController extends FreeSpinReelsTransitionController {
  getTransitionIndex() {
    return kit.TransitionIndex.create(SCATTER, FREE_SPIN, kit.ScatterToFreeSpin);
  }
}

export class Slot270IconsScaleActionStateController extends kit.StateMachineStateControllerBase {
  readonly stateName = WIN_LINES_ACTION;
  private readonly engineActions = inject(kit.EngineActions);
  private readonly responses = inject(kit.IResponseProvider);

  getStateEnterAction() {
    const winSound = this.engineActions.soundModel.getWinSound();
    return this.engineActions.overWins(
      this.responses.current,
      (win) => new kit.AllWinIconsScaleAction({ ...win, winSound }),
    );
  }
}

export class Slot270ScatterGameStateController extends kit.callInState(
  SCATTER,
  ScatterActionProvider,
  (scatters, token) => scatters.getScatterActionsAsync(token),
) {}
