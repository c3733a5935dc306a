import type { ILifetimeScope } from '#core/di/ILifetimeScope';
import { type Class, service } from '#core/di/service';
import type { FeatureExceptionHandlerBase } from './FeatureExceptionHandlerBase';

export interface IExceptionHandlerFactory {
  /** Creates a new handler, since each user gives it its own log. It is built in `scope` if one is given. */
  create<H extends FeatureExceptionHandlerBase>(type: Class<H>, scope?: ILifetimeScope): H;
}
export const IExceptionHandlerFactory = service<IExceptionHandlerFactory>('IExceptionHandlerFactory');
