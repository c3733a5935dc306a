import { inject } from '#core/di/inject';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { ISlotStateProvider } from '../../core/game/SlotStateProvider';
import { GameStateMachineStates } from '../../core/states/GameStateMachineStates';
import type { TransitionClass } from '../../core/states/StateMachineBuilder';
import { TransitionControllerBase } from '../../core/states/transitionControllers';
import { TransitionIndex } from '../../core/states/TransitionIndex';
import * as ways from '../../core/states/transitions';
import { WinLineActionFactory, WinLineActionType } from '../../wins/presentation/WinLineActionFactory';

const { REGULAR_SPIN, IDLE, STOP, FREE_SPIN, SCATTER, RESPINS } = GameStateMachineStates;

/** Shows one kind of win on one way. */
const winLinesOn = (from: string, to: string, kind: TransitionClass, actionType: WinLineActionType) =>
  class extends TransitionControllerBase {
    readonly actionFactory = inject(WinLineActionFactory);

    getTransitionIndex() {
      return TransitionIndex.create(from, to, kind);
    }

    buildTransitionAction(): AbstractAction {
      return this.actionFactory.create(actionType);
    }
  };

export class RegularWinLinesTransitionController extends winLinesOn(
  REGULAR_SPIN,
  IDLE,
  ways.AnyResponseTransition,
  WinLineActionType.Regular,
) {}
export class FreeSpinWinLinesTransitionController extends winLinesOn(
  STOP,
  FREE_SPIN,
  ways.StopToFreeSpin,
  WinLineActionType.FreeSpin,
) {}
export class ScatterWinLinesTransitionController extends winLinesOn(
  STOP,
  SCATTER,
  ways.StopToScatter,
  WinLineActionType.Scatter,
) {}
export class ReSpinWinLinesTransitionController extends winLinesOn(
  STOP,
  RESPINS,
  ways.StopToReSpin,
  WinLineActionType.ReSpin,
) {}

/** Takes the place of the regular controller: a machine registers one of the two. */
export class AutoSpinAwareWinLinesTransitionController extends RegularWinLinesTransitionController {
  private readonly stateProvider = inject(ISlotStateProvider);

  override buildTransitionAction() {
    return this.stateProvider.isAutospins
      ? this.actionFactory.create(WinLineActionType.AutoSpin)
      : super.buildTransitionAction();
  }
}
