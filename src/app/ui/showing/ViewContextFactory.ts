import { inject } from '#core/di/inject';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { IViewContext } from './IViewContext';
import type { IViewContextFactory } from './IViewContextFactory';
import { ViewContext } from './ViewContext';

export class ViewContextFactory implements IViewContextFactory {
  private readonly createContext = inject.factory(ViewContext);

  getViewContextV3(node: AbstractNode): IViewContext {
    return this.createContext(node);
  }
}
