import type { AnyToken, Token } from '../../core/di/service';

/** What the nodes of a class lend to the bindings of their scene, by type. */
export class ComponentMap {
  private readonly getters = new Map<AnyToken, (instance: any) => unknown>();

  register<Instance, T>(type: Token<T>, get: (instance: Instance) => T): this {
    this.getters.set(type, get);
    return this;
  }
  getComponent<T>(instance: object, type: Token<T>): T | undefined {
    return this.getters.get(type)?.(instance) as T | undefined;
  }
}
