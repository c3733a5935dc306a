import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { IReelEngine } from '../engine/IReelEngine';

/** Runs before and after the reels move in a nudge. */
export interface IReelsMovingHook {
  initialize(engine: IReelEngine, scene: ContainerNode): void;
  deinitialize(): void;
  executeActionsBeforeReelsMovingAsync(token?: CancellationToken): Promise<void>;
  executeActionsAfterReelsMovingAsync(token?: CancellationToken): Promise<void>;
}
export const IReelsMovingHook = service<IReelsMovingHook>('IReelsMovingHook');

export class NoReelsMovingHook implements IReelsMovingHook {
  initialize(_engine: IReelEngine, _scene: ContainerNode) {}
  deinitialize() {}
  async executeActionsBeforeReelsMovingAsync() {}
  async executeActionsAfterReelsMovingAsync() {}
}
