import { service } from '#core/di/service';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { OverlaySettings } from '../overlay/OverlaySettings';
import type { IViewContext } from '../showing/IViewContext';
import type { UiController } from './UiController';

/** How a child controller ended. It has no result when the child was cancelled. */
export interface ControllerEnd<T> {
  readonly isCompleted: boolean;
  readonly isCancelled: boolean;
  readonly result?: T;
}

export interface ChildPlace {
  readonly parent: UiController<any>;
  /** The child's view context; by default that of the parent. */
  readonly viewContext?: IViewContext;
  readonly canvas?: ContainerNode;
  /** Covers the screen while the child is built. */
  readonly overlay?: OverlaySettings;
}

export interface ICreateControllerCommand {
  /** Runs a controller as a child of another one, until it has its result. A failure rejects. */
  createAndAddControllerAsync<T, A extends unknown[]>(
    type: new (...values: A) => UiController<T>,
    where: ChildPlace,
    ...values: A
  ): Promise<ControllerEnd<T>>;
  /** Resolves to the child before it starts. The caller adds it to the parent or disposes it. */
  createControllerAsync<A extends unknown[], C extends UiController<any>>(
    type: new (...values: A) => C,
    where: ChildPlace,
    ...values: A
  ): Promise<C>;
}
export const ICreateControllerCommand = service<ICreateControllerCommand>('ICreateControllerCommand');
