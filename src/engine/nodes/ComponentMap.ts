import type { AnyToken, Token } from '#core/di/service';

export interface ComponentHolder<T = unknown> {
  readonly type: AnyToken;
  readonly get: (instance: any) => T;
}

/** What the nodes of a class lend to the bindings of their scene, by type. */
export class ComponentMap {
  private readonly holders = new Map<AnyToken, ComponentHolder>();

  /** They stand in the order of registration. */
  get componentList(): Iterable<AnyToken> {
    return this.holders.keys();
  }

  register<Instance, T>(type: Token<T>, get: (instance: Instance) => T): this {
    this.holders.set(type, { type, get });
    return this;
  }

  getComponent<T>(instance: object, type: Token<T>): T | undefined {
    return this.getComponentHolder(type)?.get(instance);
  }

  getComponentHolder<T>(type: Token<T>): ComponentHolder<T> | undefined {
    return this.holders.get(type) as ComponentHolder<T> | undefined;
  }
}
