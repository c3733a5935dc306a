import type { ClassOf } from '#core/di/service';

/** Hands out the item that has been idle longest, or a new one: it never waits. */
export class ObjectPool<T extends object> {
  private readonly idle: T[];

  constructor(
    readonly clsT: ClassOf<T>,
    private readonly factory: () => T,
    initialCount = 0,
  ) {
    this.idle = Array.from({ length: initialCount }, () => factory());
  }

  takeOne(): T {
    return this.idle.shift() ?? this.factory();
  }

  /** Whoever took an item calls it once. */
  _return(item: T) {
    this.idle.push(item);
  }

  /** Items that are out at this moment stay their takers'. */
  dispose() {
    for (const item of this.idle.splice(0)) (item as { dispose?(): void }).dispose?.();
  }
}
