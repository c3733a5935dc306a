import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import type { IStage } from './IStage';
import type { IStageFactory } from './IStageFactory';

export class StageFactory implements IStageFactory {
  private readonly scope = inject(ILifetimeScope);

  getStage<S extends IStage<any, any>>(type: new () => S, scope = this.scope): S {
    return scope.create(type);
  }
}
