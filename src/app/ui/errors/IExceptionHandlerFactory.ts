import type { ILifetimeScope } from '#core/di/ILifetimeScope';
import { type Class, service } from '#core/di/service';
import type { FeatureExceptionHandlerBase } from './FeatureExceptionHandlerBase';

export interface IExceptionHandlerFactory {
  /** A new one each time, since each user gives it a log; from the scope, where one is given. */
  create<H extends FeatureExceptionHandlerBase>(type: Class<H>, scope?: ILifetimeScope): H;
}
export const IExceptionHandlerFactory = service<IExceptionHandlerFactory>('IExceptionHandlerFactory');
