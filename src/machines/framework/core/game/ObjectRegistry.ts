import { Handle } from '#core/tasks/Handle';

/** Knows the game objects that are alive in the whole application, so that one which was never closed can be found. */
export class ObjectRegistry {
  private readonly living = new Set<object>();

  get objects(): readonly object[] {
    return [...this.living];
  }

  /** The object is listed until the handle is disposed. */
  addObject(object: object) {
    this.living.add(object);
    return new Handle(() => this.living.delete(object));
  }
}
