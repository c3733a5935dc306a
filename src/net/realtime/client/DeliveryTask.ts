import { newGuid } from '#core/guid';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { Handle } from '#core/tasks/Handle';
import { TaskCompletionSource } from '#core/tasks/TaskCompletionSource';
import type { Message } from '../Message';

export enum DeliveryTaskStatus {
  NEW,
  COMPLETED,
  CANCELED,
}

/** One outgoing message, until the server has confirmed it. */
export class DeliveryTask {
  readonly id = newGuid();
  status = DeliveryTaskStatus.NEW;
  private readonly completion = new TaskCompletionSource();
  private readonly registration: Handle | undefined;

  constructor(
    readonly message: Message,
    token?: CancellationToken,
  ) {
    message.acknowledgeId = this.id;
    this.registration = token?.register(() => this.cancel());
  }

  get task(): Promise<void> {
    return this.completion.task;
  }

  complete() {
    this.registration?.dispose();
    if (this.completion.trySetResult()) this.status = DeliveryTaskStatus.COMPLETED;
  }

  cancel() {
    this.registration?.dispose();
    if (this.completion.trySetCancelled()) this.status = DeliveryTaskStatus.CANCELED;
  }

  toString() {
    return `Delivery task(id=${this.id}, status=${DeliveryTaskStatus[this.status]}, message=${this.message.toString()})`;
  }
}
