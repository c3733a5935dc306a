/** Hands out used objects again, the last one freed first. It never shrinks. */
export class ObjectPool<T> {
  /** How many objects the factory has made. */
  allocated = 0;
  private readonly objects: (T | undefined)[] = [];
  private length = 0;

  constructor(private readonly factory: { create(): T }) {}

  alloc(): T {
    if (this.length === 0) {
      this.allocated++;
      return this.factory.create();
    }
    const object = this.objects[--this.length]!;
    this.objects[this.length] = undefined;
    return object;
  }

  free(object: T) {
    this.objects[this.length++] = object;
  }
}
