import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { ControlNode } from '#engine/nodes/ControlNode';
import { IResponseProvider } from '../../core/answers/IResponseProvider';
import { GameStateMachineStates } from '../../core/states/GameStateMachineStates';
import { IGameStateMachine } from '../../core/states/ResponseGameStateMachine';

const { FREE_SPIN, MAKE_REQUEST } = GameStateMachineStates;

/** Says what every counter of free spins shows: those that are left, without the one that begins or runs. */
export class FreeSpinsLeft {
  private readonly responses = inject(IResponseProvider);
  private readonly stateMachine = inject(IGameStateMachine);

  get count() {
    const isUnderWay = this.stateMachine.activeStateIs(FREE_SPIN) || this.stateMachine.activeStateIs(MAKE_REQUEST);
    return Math.max(0, this.responses.current.freeSpins.count - Number(isUnderWay));
  }
}

/** Finds the machine's own counter of free spins. Its scene has `freeSpinsPanel('count_txt')` for it. */
export interface IFreeSpinsCounterObjectProvider {
  getCounterObject(): ControlNode;
}
export const IFreeSpinsCounterObjectProvider = service<IFreeSpinsCounterObjectProvider>(
  'IFreeSpinsCounterObjectProvider',
);

export interface IFreeSpinsCounterController {
  setStartFreeSpins(): void;
  updateCurrentFreeSpins(): void;
  setShowState(): void;
  setDefaultState(): void;
}
export const IFreeSpinsCounterController = service<IFreeSpinsCounterController>('IFreeSpinsCounterController');
