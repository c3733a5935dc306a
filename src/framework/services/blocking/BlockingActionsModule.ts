import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import type { ILifetimeScope } from '#core/di/ILifetimeScope';
import { IGameThreadDispatcher } from '#core/tasks/IGameThreadDispatcher';
import { BlockingActionQueue } from './BlockingActionQueue';
import { BlockingActionsCommandInjector, OrderBySourceCommandManager } from './commandManagers';
import { IBlockingActionCommandManager } from './IBlockingActionCommandManager';
import { IBlockingActionQueue } from './IBlockingActionQueue';
import { ToastBlockingQueue } from './ToastBlockingQueue';

export class BlockingActionsModule extends Module {
  load(builder: ContainerBuilder) {
    // A manager reports to one queue, so each queue gets its own.
    builder.registerType(OrderBySourceCommandManager).as(IBlockingActionCommandManager).instancePerDependency();
    builder.registerType(BlockingActionsCommandInjector).instancePerDependency();
    builder
      .register(
        BlockingActionQueue,
        (scope) =>
          new BlockingActionQueue(scope.resolve(BlockingActionsCommandInjector), scope.resolve(IGameThreadDispatcher)),
      )
      .as(BlockingActionQueue)
      .as(IBlockingActionQueue)
      .singleInstance();
    builder.registerType(ToastBlockingQueue).singleInstance();
  }
}

/** The step of the start-up that makes the queue of the application. */
export function initBlockingAction(container: ILifetimeScope) {
  BlockingActionQueue.instance = container.resolve(BlockingActionQueue);
}
