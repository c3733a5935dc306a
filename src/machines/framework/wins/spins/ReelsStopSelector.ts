import { inject } from '#core/di/inject';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import { IResponseProvider } from '../../core/answers/IResponseProvider';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import { MachineEnvironment } from '../../core/MachineEnvironment';
import { GameStateMachineStates } from '../../core/states/GameStateMachineStates';
import { IGameStateMachine } from '../../core/states/ResponseGameStateMachine';
import { WaitForReelsStopAction } from '../../reels/actions/WaitForReelsStopAction';
import { ISlotActionProvider, SpinType } from './ISlotActionProvider';

const { MAKE_REQUEST, STOP, IMMEDIATELY_STOP } = GameStateMachineStates;

export type SpinKind = 'regular' | 'bonus' | 'scatter' | 'freeSpin';
export interface IReelsStopper {
  createSlotStopAction(response: SpinResponse): AbstractAction;
}

/** There is one way from the request to "Stop" and several components that can stop the reels: the answer chooses. */
export class ReelsStopSelector {
  private readonly environment = inject(MachineEnvironment);
  private readonly stateMachine = inject(IGameStateMachine);
  private readonly responses = inject(IResponseProvider);
  private readonly stoppers = new Map<SpinKind, IReelsStopper>();
  private readonly ownStop = inject.optional(ISlotActionProvider, SpinType.Regular);
  private readonly ownReSpinStop = inject.optional(ISlotActionProvider, SpinType.ReSpin) ?? this.ownStop;

  /** Of two stoppers for one kind the later one serves. The regular one also stands in for those that are missing. */
  add(kind: SpinKind, stopper: IReelsStopper) {
    if (!this.stoppers.size) this.setActions();
    this.stoppers.set(kind, stopper);
  }

  private setActions() {
    this.stateMachine.getWay(MAKE_REQUEST, STOP).setLazyAnimation(() => {
      const { current, previous } = this.responses;
      const own = previous?.reSpinCount ? this.ownReSpinStop : this.ownStop;
      if (own) return own.getAction();
      const stopper = this.stoppers.get(this.kindOf(current)) ?? this.stoppers.get('regular');
      return stopper?.createSlotStopAction(current);
    });
    // An early stop ends the action above, which has all reels brake at once.
    this.stateMachine.getWay(IMMEDIATELY_STOP, STOP).setLazyAnimation(() => {
      const engines = this.environment.reelEngines.filter(({ active }) => active);
      return new ParallelInterval(engines.map((engine) => new WaitForReelsStopAction(engine)));
    });
  }

  private kindOf({ isBonus, isScatter }: SpinResponse): SpinKind {
    if (isBonus) return 'bonus';
    if (isScatter) return 'scatter';
    return this.environment.slotState.isFreespins ? 'freeSpin' : 'regular';
  }
}
