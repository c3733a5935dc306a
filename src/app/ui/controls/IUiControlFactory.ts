import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { PathValue } from '#engine/scene/contract';
import type { SceneUiControlBase } from './SceneUiControlBase';
import type { ControlClass } from './ui';

export type UiControlClass<T extends SceneUiControlBase = SceneUiControlBase> = ControlClass<T> &
  (new (rootNode: ContainerNode, ...values: any) => T);
/**
 * The values that a control takes after its root node. A control that takes none may still be given values for the
 * braces of its path.
 */
export type ValuesOf<C> = C extends new (rootNode: ContainerNode, ...values: infer V) => unknown
  ? V extends []
    ? PathValue[]
    : V
  : never;

export interface ControlPlace {
  /** The node to which the control is added when it is ready. */
  readonly parent?: ContainerNode;
  readonly token?: CancellationToken;
  /**
   * The values for the braces of the scene's path. By default the texts and numbers among the control's values are
   * used.
   */
  readonly pathValues?: readonly PathValue[];
}

/**
 * Loads the scene of a control and builds the control over it. The control is disposed with its parent node, or by its
 * creator.
 */
export interface IUiControlFactory {
  createAndInitializeAsync<C extends UiControlClass>(
    type: C,
    place?: ControlPlace,
    ...values: ValuesOf<C>
  ): Promise<InstanceType<C>>;
  /** Logs a failure and resolves to `undefined`. A cancellation still rejects. */
  tryCreateAndInitializeAsync<C extends UiControlClass>(
    type: C,
    place?: ControlPlace,
    ...values: ValuesOf<C>
  ): Promise<InstanceType<C> | undefined>;
  /** Creates the control synchronously, so its folder must be loaded already. It does not wait for `onInitialize`. */
  createAndInitialize<C extends UiControlClass>(type: C, place?: ControlPlace, ...values: ValuesOf<C>): InstanceType<C>;
  /** Creates the control without initialising it or attaching its behaviours. */
  createAsync<C extends UiControlClass>(
    type: C,
    place?: ControlPlace,
    ...values: ValuesOf<C>
  ): Promise<InstanceType<C>>;
}
export const IUiControlFactory = service<IUiControlFactory>('IUiControlFactory');
