import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { Logger } from '#core/logging/Logger';
import { Handle } from '#core/tasks/Handle';

/** The controller that shows the rewards of a running payment. */
export interface IActiveRewardsQueue {
  /** Returns true when it took the message. */
  tryInject(message: object): boolean;
}

export interface IRewardAwaiter {
  getRewardExternalController(): IActiveRewardsQueue | undefined;
  /** Makes the queue the active one, until the handle is disposed. */
  activate(queue: IActiveRewardsQueue): Handle;
}
export const IRewardAwaiter = service<IRewardAwaiter>('IRewardAwaiter');

export class RewardAwaiter implements IRewardAwaiter {
  private readonly queues = new Set<IActiveRewardsQueue>();

  getRewardExternalController() {
    return [...this.queues].at(-1);
  }

  activate(queue: IActiveRewardsQueue) {
    this.queues.add(queue);
    return new Handle(() => void this.queues.delete(queue));
  }
}

/** Hands a pushed reward to the payment that is showing its rewards, so that it is not shown twice. */
export class RewardMessageQueue {
  private readonly awaiter = inject(IRewardAwaiter);
  private readonly log = new Logger('RewardMessageQueue');

  tryHandleInActiveQueue(receivedEvent: object | undefined): boolean {
    if (!receivedEvent) {
      this.log.warn('TMessage receivedEvent is null');
      return false;
    }
    const controller = this.awaiter.getRewardExternalController();
    if (controller) this.log.info('Found active payment rewards handling queue.');
    return controller?.tryInject(receivedEvent) ?? false;
  }
}
