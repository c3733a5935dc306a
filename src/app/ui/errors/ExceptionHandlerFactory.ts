import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import type { Class } from '#core/di/service';
import type { FeatureExceptionHandlerBase } from './FeatureExceptionHandlerBase';
import type { IExceptionHandlerFactory } from './IExceptionHandlerFactory';

export class ExceptionHandlerFactory implements IExceptionHandlerFactory {
  private readonly scope = inject(ILifetimeScope);

  create<H extends FeatureExceptionHandlerBase>(type: Class<H>, scope = this.scope): H {
    return scope.create(type);
  }
}
