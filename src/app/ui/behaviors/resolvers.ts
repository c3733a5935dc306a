import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import type { IBehaviorResolver, ISceneBehaviour } from './ISceneBehaviour';

export class ComponentContextBehaviorResolver implements IBehaviorResolver {
  private readonly componentContext = inject(ILifetimeScope);

  resolve<B extends ISceneBehaviour>(type: new () => B): B {
    return this.componentContext.create(type);
  }
}

export class ComponentContextParameterResolver {
  private readonly componentContext = inject(ILifetimeScope);

  resolve<T extends object, F, S>(type: new (first: F, typed: S) => T, first: F, typed: S): T {
    return this.componentContext.create(type, first, typed);
  }
}
