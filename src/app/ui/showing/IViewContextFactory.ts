import { service } from '#core/di/service';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { IViewContext } from './IViewContext';

export interface IViewContextFactory {
  /** Returns a context that shows popups over the node. They are cancelled when the node is disposed. */
  getViewContextV3(node: AbstractNode): IViewContext;
}
export const IViewContextFactory = service<IViewContextFactory>('IViewContextFactory');
