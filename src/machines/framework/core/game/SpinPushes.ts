import { inject } from '#core/di/inject';
import type { Handle } from '#core/tasks/Handle';
import { BlockingActionQueue } from '#framework/services/blocking/BlockingActionQueue';
import { IMessenger } from '#framework/services/messaging/IMessenger';
import type { IGameStateMachine } from '../states/ResponseGameStateMachine';

/**
 * The servers tell features of a spin together with its answer. They hear it when the reels stand, as the player does, or
 * when a page opens over them: what was told before a purchase or a claim must not undo it later.
 */
export class SpinPushes {
  private readonly messenger = inject(IMessenger);
  private readonly covering = inject(BlockingActionQueue).covered.add(this.release, this);
  private held: Handle | undefined;

  /** Called once, when the state machine has its states. */
  follow({ makeRequest, stop }: IGameStateMachine) {
    makeRequest.entering.add(() => (this.held ??= this.messenger.hold()), this);
    stop.entered.add(this.release, this);
  }
  /** A player who leaves while the reels turn misses nothing. */
  dispose() {
    this.covering.dispose();
    this.release();
  }

  private release() {
    this.held?.dispose();
    this.held = undefined;
  }
}
