import { inject } from '#core/di/inject';
import { InvalidOperationException } from '#core/errors';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { SceneUiControlBase } from '../controls/SceneUiControlBase';
import { IBehaviorResolver, type IBehaviorTarget, type ISceneBehaviour } from './ISceneBehaviour';
import type { ISceneBehaviorProcessor } from './ISceneNodeProcessor';

abstract class SceneBehaviorProcessorBase implements ISceneBehaviorProcessor {
  private readonly resolver = inject(IBehaviorResolver);

  abstract process(scene: ContainerNode, control: SceneUiControlBase): void;

  attachBehavior<B extends ISceneBehaviour>(type: new () => B, target: IBehaviorTarget): B {
    const behavior = this.tryAttachBehavior(type, target);
    if (behavior) return behavior;
    throw new InvalidOperationException(`Behavior [${type.name}] for [${target.constructor.name}] is not supported`);
  }

  tryAttachBehavior<B extends ISceneBehaviour>(type: new () => B, target: IBehaviorTarget): B | undefined {
    if (!target.isBehaviorSupported(type)) return undefined;
    const behavior = this.resolver.resolve(type);
    target.setupBehavior(behavior);
    target.attachBehavior(behavior);
    return behavior;
  }
}

/** A processor that gives the behaviour to every control that has one of these members. */
export function behaviorProcessor<Support>(behavior: new () => ISceneBehaviour, ...members: (keyof Support)[]) {
  return class extends SceneBehaviorProcessorBase {
    process(_scene: ContainerNode, control: SceneUiControlBase) {
      if (members.some((member) => member in control)) this.tryAttachBehavior(behavior, control);
    }
  };
}
