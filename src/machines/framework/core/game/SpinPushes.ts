import { inject } from '#core/di/inject';
import type { Handle } from '#core/tasks/Handle';
import { IMessenger } from '#framework/services/messaging/IMessenger';
import type { IGameStateMachine } from '../states/ResponseGameStateMachine';

/** The servers tell features of a spin together with its answer. They hear it when the reels stand, as the player does. */
export class SpinPushes {
  private readonly messenger = inject(IMessenger);
  private held: Handle | undefined;

  /** Called once, when the state machine has its states. */
  follow({ makeRequest, stop }: IGameStateMachine) {
    makeRequest.entering.add(() => (this.held ??= this.messenger.hold()), this);
    stop.entered.add(this.dispose, this);
  }
  /** A player who leaves while the reels turn misses nothing. */
  dispose() {
    this.held?.dispose();
    this.held = undefined;
  }
}
