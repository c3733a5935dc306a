import { MINUTE } from '#core/dates';
import { ResponseCacheTimeOut } from '../../enums/ResponseCacheTimeOut';

/** Keeps the last answer of one request. Readers at the same moment share the request; a failure is not kept. */
export class ResponseWithCache<T> {
  private held: { readonly task: Promise<T>; expiresAt: number } | undefined;

  constructor(private readonly timeOut = ResponseCacheTimeOut.Default) {}

  /** The factory serves every reader who comes meanwhile, so it should not stop at the token of the first. */
  getValue(factory: () => T | Promise<T>): Promise<T> {
    if (this.held && Date.now() < this.held.expiresAt) return this.held.task;
    const held = { task: (async () => factory())(), expiresAt: Infinity };
    this.held = held;
    held.task.then(
      () => (held.expiresAt = this.nextExpiry()),
      () => (held.expiresAt = -Infinity),
    );
    return held.task;
  }

  /** Also forgets an answer that is still on its way. */
  reset() {
    this.held = undefined;
  }

  /** Takes a value that came by other means, as a push. */
  setValue(value: T) {
    this.held = { task: Promise.resolve(value), expiresAt: this.nextExpiry() };
  }

  private nextExpiry() {
    return this.timeOut === ResponseCacheTimeOut.None ? Infinity : Date.now() + MINUTE;
  }
}

/** One kept answer for each key. */
export class ResponseWithCacheKeySupport<T, K = string> {
  private readonly caches = new Map<K, ResponseWithCache<T>>();

  constructor(private readonly timeOut = ResponseCacheTimeOut.Default) {}

  getValue(key: K, factory: () => T | Promise<T>): Promise<T> {
    const cache = this.caches.get(key) ?? new ResponseWithCache<T>(this.timeOut);
    this.caches.set(key, cache);
    return cache.getValue(factory);
  }

  /** Without a key it forgets all answers. */
  reset(key?: K) {
    if (key === undefined) this.caches.clear();
    else this.caches.delete(key);
  }
}
