/** Keeps time-outs under ids. The ids are positive, so that 0 can mean none. */
export class TimeoutTable {
  private static nextId = 1;
  private static readonly timers = new Map<number, ReturnType<typeof setTimeout>>();

  static isAvailable(): boolean {
    return true;
  }

  static setTimeout(milliseconds: number, callback?: () => void): number {
    const id = this.nextId++;
    const expire = () => {
      this.timers.delete(id);
      callback?.();
    };
    this.timers.set(id, setTimeout(expire, milliseconds));
    return id;
  }

  static clearTimeout(id: number) {
    clearTimeout(this.timers.get(id));
    this.timers.delete(id);
  }
}
