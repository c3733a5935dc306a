import { inject } from '#core/di/inject';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import { IRespinCounterPanel } from '../../../framework/components/counters/counterPanels';
import { IResponseProvider } from '../../../framework/core/answers/IResponseProvider';
import { GameStateMachineStates } from '../../../framework/core/states/GameStateMachineStates';
import {
  NextReSpinTransitionControllerBase,
  TransitionControllerBase,
} from '../../../framework/core/states/transitionControllers';
import { TransitionIndex } from '../../../framework/core/states/TransitionIndex';
import { AnyResponseTransition } from '../../../framework/core/states/transitions';
import { SlotStopActionProvider } from '../../../framework/wins/spins/spinActionProviders';

const { MAKE_REQUEST, STOP } = GameStateMachineStates;

/** Stops the reels of every spin by the machine's one provider, those of re-spins too. */
export class StopTransitionController extends TransitionControllerBase {
  private readonly stopActions = inject(SlotStopActionProvider);

  getTransitionIndex() {
    return TransitionIndex.create(MAKE_REQUEST, STOP, AnyResponseTransition);
  }

  buildTransitionAction() {
    return this.stopActions.getAction();
  }
}

/** Counts the re-spins anew before the next one, and leaves the player the time to see it. */
export abstract class RespinRetriggerTransitionController extends NextReSpinTransitionControllerBase {
  protected abstract readonly respinRetriggerDelay: number;
  private readonly panel = inject(IRespinCounterPanel);
  private readonly responses = inject(IResponseProvider);

  buildTransitionAction(): AbstractAction {
    return new SequenceInterval([
      this.panel.getManualUpdateAction(this.responses.current.reSpinCount),
      new DelayAction(this.respinRetriggerDelay),
    ]);
  }
}
