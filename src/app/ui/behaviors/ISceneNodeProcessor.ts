import type { ILifetimeScope } from '#core/di/ILifetimeScope';
import { service } from '#core/di/service';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { SceneUiControlBase } from '../controls/SceneUiControlBase';

/** The control factory passes each new control to every registered processor. */
export interface ISceneNodeProcessor {
  process(scene: ContainerNode, control: SceneUiControlBase, context: ILifetimeScope): void;
}
export const ISceneNodeProcessor = service<ISceneNodeProcessor>('ISceneNodeProcessor');

/** A processor that gives controls a behaviour. */
export type ISceneBehaviorProcessor = ISceneNodeProcessor;
