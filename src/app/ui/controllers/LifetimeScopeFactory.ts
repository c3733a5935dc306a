import type { ILifetimeScope } from '#core/di/ILifetimeScope';
import { InvalidOperationException } from '#core/errors';
import { newGuid } from '#core/guid';
import type { ILifetimeScopeFactory, ModuleClass } from './ILifetimeScopeFactory';

export class LifetimeScopeFactory implements ILifetimeScopeFactory {
  private rootContainer: ILifetimeScope | undefined;

  initialize(rootContainer: ILifetimeScope) {
    this.rootContainer = rootContainer;
  }

  getCustomLifeTimeScope(module: ModuleClass, parentOrTag?: ILifetimeScope | string, tag?: string): ILifetimeScope {
    const [parent, name] = typeof parentOrTag === 'object' ? [parentOrTag, tag] : [this.rootContainer, parentOrTag];
    if (!parent) throw new InvalidOperationException('LifetimeScopeFactory is not initialized');
    return parent.beginLifetimeScope(`${name || module.name}_${newGuid()}`, (builder) =>
      builder.registerModule(new module()),
    );
  }

  /** Scopes dispose what they built themselves, so nothing is tracked. */
  registerWithDisposableTracker() {}
}
