import { callGuarded } from './EventDispatcher';
import { host } from './host';

interface FrameRequest {
  readonly id: number;
  callback: FrameRequestCallback | undefined;
}

export class FrameQueue {
  private waiting: FrameRequest[] = [];
  private running: FrameRequest[] = [];
  private lastId = 0;

  request(callback: FrameRequestCallback): number | undefined {
    if (typeof callback !== 'function') return undefined;
    this.waiting.push({ id: ++this.lastId, callback });
    return this.lastId;
  }

  cancel(id: number) {
    const hasId = (request: FrameRequest) => request.id === id;
    const request = this.waiting.find(hasId) ?? this.running.find(hasId);
    if (request) request.callback = undefined;
  }

  /** The preloader draws last: it covers the client until it is hidden. */
  playFrame() {
    const due = this.waiting;
    this.waiting = this.running;
    this.running = due;
    const now = Date.now();
    for (const { callback } of due) callGuarded(callback, now);
    due.length = 0;
    callGuarded(host.__drawPreloader, undefined);
  }
}
