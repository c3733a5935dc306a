import { TypeExtensions, TypeExtensionsRoundingMode } from '#engine/text/TypeExtensions';
import { VezavTypeExtensions } from '#framework/util/VezavTypeExtensions';

export const withCommas = (value: number) => TypeExtensions.toCommaSeparatedString(value);
/** Four digits in full, and larger amounts as in "12.345K". */
export const shortened = (value: number, format = '#.###') =>
  VezavTypeExtensions.toShortenedString(value, 4, 3, format);

export class WinFormulaFormatter {
  /** Returns "3 x 100 = 300". The first number is what the factors leave of the total. */
  static getFinishFormula(total: number, ...factors: [number] | [number, number]) {
    const product = factors.reduce((one, other) => one * other);
    const quotient = TypeExtensions.toCommaSeparatedStringFloat(product ? total / product : 0);
    return `${[quotient, ...factors.map(withCommas)].join(' x ')} = ${withCommas(total)}`;
  }
}

export class WheelSectorHelper {
  /** Returns the offset in degrees. */
  static getOffsetForWheelSector({ sectorsCount }: { readonly sectorsCount: number }, sector: number) {
    return ((-(sectorsCount - sector) / sectorsCount) * 360) % 360 || 0;
  }

  static getPrizeString(amount: number) {
    if (amount >= 1000 && amount < 1100) return withCommas(1000);
    return TypeExtensions.toShortenedString(amount, 3, 1, '#.#', TypeExtensionsRoundingMode.Down);
  }

  static getSectorForController(index: number, count: number) {
    return (count - index) % count;
  }
}
