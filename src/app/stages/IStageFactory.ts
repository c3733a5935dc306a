import type { ILifetimeScope } from '#core/di/ILifetimeScope';
import { service } from '#core/di/service';
import type { IStage } from './IStage';

export interface IStageFactory {
  /** A new stage, built in the scope where one is given. Whoever shows it disposes it. */
  getStage<S extends IStage<any, any>>(type: new () => S, scope?: ILifetimeScope): S;
}
export const IStageFactory = service<IStageFactory>('IStageFactory');
