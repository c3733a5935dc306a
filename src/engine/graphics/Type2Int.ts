import { InvalidOperationException } from '#core/errors';

/** A class, or its name where importing the class would make a circle. */
export type NamedType = string | { readonly name: string };
export const nameOfType = (type: NamedType) => (typeof type === 'string' ? type : type.name);

/** Numbers classes from 0 in the order of their registration, so that arrays can stand in for maps. */
export class Type2Int {
  static readonly DEFAULT = new Type2Int();

  private readonly ids = new Map<string, number>();

  get lastFreeId() {
    return this.ids.size;
  }

  registerType(type: NamedType) {
    const name = nameOfType(type);
    if (!this.ids.has(name)) this.ids.set(name, this.lastFreeId);
    return this.getIntType(name);
  }

  getIntType(type: NamedType) {
    const id = this.ids.get(nameOfType(type));
    if (id === undefined) throw new InvalidOperationException('int type not registered');
    return id;
  }
}
