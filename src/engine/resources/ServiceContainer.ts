import type { AnyToken, Token } from '#core/di/service';

export interface ServiceEntry<T = unknown> {
  readonly instance?: T;
  readonly factory: (container: ServiceContainer) => T;
}

/** Where the game and the platform publish their services. Each is made when it is first asked for. */
export class ServiceContainer {
  private readonly entries = new Map<string, ServiceEntry>();

  addService<T>(type: Token<T>, factory: (container: ServiceContainer) => T) {
    this.store(type, { factory });
  }

  getService<T>(type: Token<T>): T | undefined {
    const entry = this.entryOf(type);
    if (!entry || entry.instance !== undefined) return entry?.instance;
    const instance = entry.factory(this);
    this.store(type, { instance, factory: entry.factory });
    return instance;
  }

  /** A new one, which is not kept. */
  createService<T>(type: Token<T>): T | undefined {
    return this.entryOf(type)?.factory(this);
  }

  removeService(type: AnyToken) {
    this.entries.delete(type.name);
  }

  removeAll() {
    this.entries.clear();
  }

  /** In the order in which they were last stored. */
  getAll(): Iterable<ServiceEntry> {
    return this.entries.values();
  }

  private entryOf<T>(type: Token<T>) {
    return this.entries.get(type.name) as ServiceEntry<T> | undefined;
  }

  private store(type: AnyToken, entry: ServiceEntry) {
    this.removeService(type);
    this.entries.set(type.name, entry);
  }
}
