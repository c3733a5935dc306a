import { Handle } from '#core/tasks/Handle';

/** Counts requests and holds none back: the platform queues them. */
export class RequestsThrottler {
  private count = 0;

  /** The requests that wait for their answer. */
  get requestsOnAir() {
    return this.count;
  }

  enter(): Handle {
    this.count++;
    return new Handle(() => this.count--);
  }
}
export { RequestsThrottler as IRequestsThrottler };
