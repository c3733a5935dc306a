import type { IDisposable } from './Disposable';

/** Remembers what is to be disposed with an owner. It keeps no owner alive and disposes nothing unasked. */
export class DisposeCollector {
  private readonly lists = new WeakMap<object, IDisposable[]>();

  add<T extends IDisposable>(owner: object, disposable: T): T {
    const list = this.lists.get(owner);
    if (list) list.push(disposable);
    else this.lists.set(owner, [disposable]);
    return disposable;
  }

  remove<T extends IDisposable>(owner: object, disposable: T): T {
    const list = this.lists.get(owner) ?? [];
    if (list.includes(disposable)) list.splice(list.indexOf(disposable), 1);
    return disposable;
  }

  disposeAndRemove(owner: object) {
    const list = this.lists.get(owner) ?? [];
    this.lists.delete(owner);
    for (const disposable of list) disposable.dispose();
  }
}
