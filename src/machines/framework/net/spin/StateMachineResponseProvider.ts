import { inject } from '#core/di/inject';
import type { IResponseProvider } from '../../core/answers/IResponseProvider';
import { IGameStateMachine } from '../../core/states/ResponseGameStateMachine';

/** Reads the answers from the request state. */
export class StateMachineResponseProvider implements IResponseProvider {
  private readonly stateMachine = inject(IGameStateMachine);

  get current() {
    return this.stateMachine.makeRequest.currentResponse!;
  }

  get previous() {
    return this.stateMachine.makeRequest.previousResponse;
  }
}
