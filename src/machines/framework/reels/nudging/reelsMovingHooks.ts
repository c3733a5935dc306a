import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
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

abstract class NudgeNodeHook extends NoReelsMovingHook {
  protected node: AbstractNode | undefined;

  override initialize(_engine: IReelEngine, scene: ContainerNode) {
    this.node = scene.findById('icon_13_nudge');
  }

  override deinitialize() {
    this.node = undefined;
  }
}

export class NudgeSoundReelsMovingHook extends NudgeNodeHook {
  override async executeActionsBeforeReelsMovingAsync() {
    this.node?.extractSound()?.play();
  }

  override async executeActionsAfterReelsMovingAsync() {
    this.node?.extractSound()?.stop();
  }
}

export class NudgeStateReelsMovingHook extends NudgeNodeHook {
  override async executeActionsBeforeReelsMovingAsync() {
    if (this.node?.isControlNode()) this.node.postStateMachineEvent('play');
  }
}
