export class UuidGenerator {
  /** Returns a version-4 identifier in upper case, with the present time mixed into its random digits. */
  static generate(): string {
    let time = Date.now();
    return 'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, (place) => {
      const digit = Math.floor((time + 16 * Math.random()) % 16);
      time = Math.floor(time / 16);
      return (place === 'x' ? digit : (digit & 3) | 8).toString(16).toUpperCase();
    });
  }
}
