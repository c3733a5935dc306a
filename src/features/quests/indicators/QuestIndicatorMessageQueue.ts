import { guardAsync, runAndForget } from '#core/tasks/tasks';

export type QuestIndicatorMessageType =
  | 'CLAIM'
  | 'AUTO_CLAIM'
  | 'UPDATE_INDICATOR'
  | 'REMOVE_INDICATOR'
  | 'SET_PROGRESS'
  | 'MISSION_FAILED';

/** Runs an indicator's notices one at a time, in order. One that fails is logged, and the next follows. */
export class QuestIndicatorMessageQueue {
  private readonly messages: { type: QuestIndicatorMessageType; executeAsync: () => unknown }[] = [];
  private executing: QuestIndicatorMessageType | undefined;
  private isHeld = false;

  enqueueAsyncMessage(type: QuestIndicatorMessageType, executeAsync: () => unknown) {
    this.messages.push({ type, executeAsync });
    runAndForget(this.tryProcessMessage(), this, 'Could not show the quest notices');
  }
  isExecutingMessageOfType(type: QuestIndicatorMessageType) {
    return this.executing === type;
  }
  /** Notices wait while the reels turn, so that they give no result away. */
  hold(isHeld: boolean) {
    this.isHeld = isHeld;
    runAndForget(this.tryProcessMessage(), this, 'Could not show the quest notices');
  }
  dispose() {
    this.isHeld = true;
    this.messages.length = 0;
  }

  private async tryProcessMessage() {
    while (!this.executing && !this.isHeld && this.messages.length) {
      const { type, executeAsync } = this.messages.shift()!;
      this.executing = type;
      await guardAsync(this, `The quest notice ${type} failed`, executeAsync);
      this.executing = undefined;
    }
  }
}
