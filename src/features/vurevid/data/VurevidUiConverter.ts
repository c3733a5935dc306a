import { TypeExtensions } from '#engine/text/TypeExtensions';

const endings: readonly string[] = ['th', 'st', 'nd', 'rd'];

export class VurevidUiConverter {
  /** "1 point", "1,200 points". */
  static toPoints(count: number): string {
    return `${TypeExtensions.toCommaSeparatedString(count)} point${count === 1 ? '' : 's'}`;
  }
  /** "1st", "2nd", "11th". */
  static intToOrdinal(value: number): string {
    const isTeen = Math.floor(value / 10) % 10 === 1;
    return `${value}${(!isTeen && endings[value % 10]) || 'th'}`;
  }
}
