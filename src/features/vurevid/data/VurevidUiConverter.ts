const endings: readonly string[] = ['th', 'st', 'nd', 'rd'];

export class VurevidUiConverter {
  /** "1st", "2nd", "11th". */
  static intToOrdinal(value: number): string {
    const isTeen = Math.floor(value / 10) % 10 === 1;
    return `${value}${(!isTeen && endings[value % 10]) || 'th'}`;
  }
}
