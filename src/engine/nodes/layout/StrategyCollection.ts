import { ArgumentOutOfRangeException } from '#core/errors';

/** Strategies by their type id, which is how a scene names them. */
export class StrategyCollection<T extends { readonly typeId: number }> {
  private readonly strategies: (T | undefined)[];

  constructor(capacity: number) {
    this.strategies = Array.from({ length: capacity });
  }

  add(...strategies: T[]): this {
    for (const strategy of strategies) this.strategies[strategy.typeId] = strategy;
    return this;
  }

  get(typeId: number): T {
    const strategy = this.strategies[typeId];
    if (!strategy) throw new ArgumentOutOfRangeException(`there is no layout strategy ${typeId}`);
    return strategy;
  }
}
