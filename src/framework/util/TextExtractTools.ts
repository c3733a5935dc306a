/** Stands in for the name of a player who has none. */
export const NOT_AVAILABLE = 'N/A';

export class TextExtractTools {
  static getKey(text: string): string {
    return text.replace(/[^a-zA-Z()*]/g, '');
  }

  static getDays(text: string): string {
    return text.replace(/[^0-9()*]/g, '');
  }

  /** "Ada King Lovelace" gives "Ada K." */
  static getShortUserName(fullName: string | undefined): string {
    const [first, second] = fullName?.match(/\S+/g) ?? [];
    if (!first) return NOT_AVAILABLE;
    if (!second) return first;
    const [initial] = second; // a whole character, also where it takes two code units
    return `${first} ${initial}.`;
  }
}
