import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import type { Token } from '#core/di/service';

export class ComponentContextResolver {
  private readonly scope = inject(ILifetimeScope);

  get<T>(type: Token<T>): T {
    return this.scope.resolve(type);
  }
}
