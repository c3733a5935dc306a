import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import type { Service } from '#core/di/service';
import { ControllerBuilder } from './ControllerBuilder';
import { IControllerFactory } from './IControllerFactory';
import type { UiController } from './UiController';

export class ControllerFactory implements IControllerFactory {
  private readonly scope = inject(ILifetimeScope);

  createEx<T, A extends unknown[], C extends UiController<T>>(
    type: new (...values: A) => C & UiController<T>,
    ...values: A
  ): ControllerBuilder<T, C> {
    return new ControllerBuilder<T, C>(this.scope.create(type, ...values));
  }

  createAllEx<T, A extends unknown[], C extends UiController<T>>(
    type: Service<C & UiController<T>, A>,
    ...values: A
  ): ControllerBuilder<T, C>[] {
    return this.scope.createAll(type, ...values).map((controller) => new ControllerBuilder<T, C>(controller));
  }

  inScope(scope: ILifetimeScope): IControllerFactory {
    return scope.resolve(IControllerFactory);
  }
}
