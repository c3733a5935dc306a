import type { Module } from '#core/di/ContainerBuilder';
import type { ILifetimeScope } from '#core/di/ILifetimeScope';
import { service } from '#core/di/service';

export type ModuleClass = new () => Module;

/** Opens the scope in which a feature runs, with the feature's module. Whoever opens one disposes it. */
export interface ILifetimeScopeFactory {
  /** Sets the root container. The bootstrapper calls this once. */
  initialize(rootContainer: ILifetimeScope): void;
  /** Opens a scope with the module directly under the root container. */
  getCustomLifeTimeScope(module: ModuleClass, tag?: string): ILifetimeScope;
  getCustomLifeTimeScope(module: ModuleClass, parent: ILifetimeScope, tag?: string): ILifetimeScope;
  registerWithDisposableTracker(disposable: { dispose(): void }): void;
}
export const ILifetimeScopeFactory = service<ILifetimeScopeFactory>('ILifetimeScopeFactory');
