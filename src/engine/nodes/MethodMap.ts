/** One method of a class, as the actions of scene packages call it. */
export interface MethodHolder {
  readonly invoke: (instance: any, ...values: any[]) => void;
}

/** The methods of a node class by name. Of two with one name the later holds, which is that of the base class. */
export class MethodMap {
  private readonly holders = new Map<string, MethodHolder>();

  /** They stand in the order of first registration. */
  get methodList(): string[] {
    return [...this.holders.keys()];
  }

  register(name: string, invoke: MethodHolder['invoke']): this {
    this.holders.set(name, { invoke });
    return this;
  }

  getMethodHolder(name: string): MethodHolder | undefined {
    return this.holders.get(name);
  }
}
