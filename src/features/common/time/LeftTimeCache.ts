export class LeftTimeCache<K = string> {
  private readonly endTimes = new Map<K, number>();

  cash(key: K, endTime: Date) {
    this.endTimes.set(key, endTime.getTime());
  }

  /** Returns milliseconds. They are negative after the end, and for a key that was never stored. */
  getLeftTime(key: K): number {
    return (this.endTimes.get(key) ?? 0) - Date.now();
  }
}
