/** Numbers types from 0 in the order in which they are first asked for, so that arrays can stand in for maps. */
export class Type2Int<Type = unknown> {
  private readonly ids = new Map<Type, number>();

  get nextId() {
    return this.ids.size;
  }
  getId(type: Type) {
    if (!this.ids.has(type)) this.ids.set(type, this.nextId);
    return this.ids.get(type)!;
  }
}
