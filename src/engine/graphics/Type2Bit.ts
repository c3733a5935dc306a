import { InvalidOperationException } from '#core/errors';
import { type NamedType, nameOfType } from './Type2Int';

/** Gives each class a bit, so that one number can stand for a set of classes. */
export class Type2Bit {
  static readonly DEFAULT = new Type2Bit();

  private readonly bits = new Map<string, number>();

  get lastFreeBit() {
    return this.bits.size;
  }

  registerType(type: NamedType) {
    const name = nameOfType(type);
    if (!this.bits.has(name)) this.bits.set(name, 1 << this.lastFreeBit);
    return this.getBitType(name);
  }

  getBitType(type: NamedType) {
    const bit = this.bits.get(nameOfType(type));
    if (bit === undefined) throw new InvalidOperationException(`bit type: ${nameOfType(type)} not registered`);
    return bit;
  }
}
