import type { ILifetimeScope } from '#core/di/ILifetimeScope';
import { type Service, service } from '#core/di/service';
import type { ControllerBuilder } from './ControllerBuilder';
import type { UiController } from './UiController';

export interface IControllerFactory {
  /** A builder over a new controller, which needs no registration. */
  createEx<T, A extends unknown[], C extends UiController<T>>(
    type: new (...values: A) => C & UiController<T>,
    ...values: A
  ): ControllerBuilder<T, C>;
  /** One builder for each registration of the service. */
  createAllEx<T, A extends unknown[], C extends UiController<T>>(
    type: Service<C & UiController<T>, A>,
    ...values: A
  ): ControllerBuilder<T, C>[];
  /** The factory whose controllers get the services of that scope. */
  inScope(scope: ILifetimeScope): IControllerFactory;
}
export const IControllerFactory = service<IControllerFactory>('IControllerFactory');
