import { type ClassOf, service } from '#core/di/service';
import type { ContainerNode } from '#engine/nodes/ContainerNode';

/** A small job that attaches to the root node of a control, which owns it from then on. */
export interface ISceneBehaviour {
  attachTo(node: ContainerNode): void;
  dispose(): void;
}

/** A control that takes behaviours. */
export interface IBehaviorTarget {
  isBehaviorSupported(type: ClassOf<ISceneBehaviour>): boolean;
  setupBehavior(behavior: ISceneBehaviour): void;
  attachBehavior(behavior: ISceneBehaviour): void;
}

export interface IBehaviorResolver {
  /** Returns a new behaviour at each call. */
  resolve<B extends ISceneBehaviour>(type: new () => B): B;
}
export const IBehaviorResolver = service<IBehaviorResolver>('IBehaviorResolver');
