import type { ILifetimeScope } from '#core/di/ILifetimeScope';
import { type Service, service } from '#core/di/service';
import type { ControllerBuilder } from './ControllerBuilder';
import type { UiController } from './UiController';

export interface IControllerFactory {
  /** Creates a controller, which needs no registration, and returns a builder for it. */
  createEx<T, A extends unknown[], C extends UiController<T>>(
    type: new (...values: A) => C & UiController<T>,
    ...values: A
  ): ControllerBuilder<T, C>;
  /** Returns one builder for each registration of the service. */
  createAllEx<T, A extends unknown[], C extends UiController<T>>(
    type: Service<C & UiController<T>, A>,
    ...values: A
  ): ControllerBuilder<T, C>[];
  /** Returns a factory whose controllers get their services from `scope`. */
  inScope(scope: ILifetimeScope): IControllerFactory;
}
export const IControllerFactory = service<IControllerFactory>('IControllerFactory');
