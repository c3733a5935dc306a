import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { PathValue } from '#engine/scene/contract';
import type { SceneUiControlBase } from './SceneUiControlBase';
import type { ControlClass } from './ui';

export type UiControlClass<T extends SceneUiControlBase = SceneUiControlBase> = ControlClass<T> &
  (new (rootNode: ContainerNode, ...values: any) => T);
/** What a control takes beside its root node. One that takes nothing may still have braces in its path to fill. */
export type ValuesOf<C> = C extends new (rootNode: ContainerNode, ...values: infer V) => unknown
  ? V extends []
    ? PathValue[]
    : V
  : never;

export interface ControlPlace {
  /** The control is added to it when it is ready. */
  readonly parent?: ContainerNode;
  readonly token?: CancellationToken;
  /** Fill the braces of the scene's path; left out, the texts and numbers among the control's values do. */
  readonly pathValues?: readonly PathValue[];
}

/** Loads the scene of a control and builds the control over it. It ends with its parent, or when it is disposed. */
export interface IUiControlFactory {
  createAndInitializeAsync<C extends UiControlClass>(
    type: C,
    place?: ControlPlace,
    ...values: ValuesOf<C>
  ): Promise<InstanceType<C>>;
  /** Logs a failure and gives no control; a cancellation still rejects. */
  tryCreateAndInitializeAsync<C extends UiControlClass>(
    type: C,
    place?: ControlPlace,
    ...values: ValuesOf<C>
  ): Promise<InstanceType<C> | undefined>;
  /** At once, from a folder that is loaded already; `onInitialize` is not waited for. */
  createAndInitialize<C extends UiControlClass>(type: C, place?: ControlPlace, ...values: ValuesOf<C>): InstanceType<C>;
  /** The bare control: neither initialised nor given its behaviours. */
  createAsync<C extends UiControlClass>(
    type: C,
    place?: ControlPlace,
    ...values: ValuesOf<C>
  ): Promise<InstanceType<C>>;
}
export const IUiControlFactory = service<IUiControlFactory>('IUiControlFactory');
