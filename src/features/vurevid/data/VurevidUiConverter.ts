import { TypeExtensions } from '#engine/text/TypeExtensions';

export class VurevidUiConverter {
  /** "1 point", "1,200 points". */
  static toPoints(count: number): string {
    return `${TypeExtensions.toCommaSeparatedString(count)} point${count === 1 ? '' : 's'}`;
  }

  static intToOrdinal(value: number): string {
    return TypeExtensions.toOrdinal(value);
  }
}
