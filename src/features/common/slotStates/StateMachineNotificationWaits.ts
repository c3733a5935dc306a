import { waitForAsync } from '#core/signals/waitFor';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { StateNotificationListenerBase } from './slotStmStateListeners';

type Listener = StateNotificationListenerBase;

export class StateMachineNotificationWaits {
  static async waitForStateMachineNotificationAsync(listener: Listener, token?: CancellationToken): Promise<void> {
    await waitForAsync(listener.statusUpdated, token);
  }

  static isLastState(listener: Listener, state: string): boolean {
    return listener.lastState === state;
  }

  /** Resolves at once when that state was the last that the listener told of. */
  static async waitForStateMachineNotificationWithCacheAsync(
    listener: Listener,
    state: string,
    token?: CancellationToken,
  ) {
    if (!this.isLastState(listener, state)) await this.waitForStateMachineNotificationAsync(listener, token);
  }
}
