import type { EventStub } from './events';
import { shell } from './shell';

export type Handler<E = any> = (event: E) => void;

export class EventDispatcher {
  /** A list is replaced, never changed, so that a handler may add and remove while it is walked. */
  private readonly handlers = new Map<string | undefined, readonly Handler[]>();

  addEventListener(type: string, handler: Handler) {
    this.handlers.set(type, [...(this.handlers.get(type) ?? []), handler]);
  }

  removeEventListener(type: string, handler: Handler) {
    const all = this.handlers.get(type) ?? [];
    const first = all.indexOf(handler);
    const rest = all.filter((_, index) => index !== first);
    if (rest.length > 0) this.handlers.set(type, rest);
    else this.handlers.delete(type);
  }

  dispatchEvent(event: EventStub) {
    for (const handler of this.handlers.get(event.type) ?? []) callGuarded(handler, event);
  }
}

/** One callback that fails must not take away the others of its turn. */
export function callGuarded<T>(callback: ((value: T) => void) | null | undefined, value: T) {
  try {
    callback?.(value);
  } catch (error) {
    shell.__onError(error);
  }
}
