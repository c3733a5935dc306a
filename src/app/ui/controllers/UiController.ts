import { ControllerWithResultBaseAsync } from '#core/controllers/ControllerWithResultBaseAsync';
import { InvalidOperationException } from '#core/errors';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { IViewContext } from '../showing/IViewContext';

/** A controller with a place on the screen. */
export abstract class UiController<T = void> extends ControllerWithResultBaseAsync<T> {
  /** The node that takes the controller's view, unless the view is a popup. */
  canvas: ContainerNode | undefined;
  /** The context in which the controller shows its popups. */
  viewContext: IViewContext | undefined;

  /** Returns the view context, and throws when the controller has none. */
  protected get screen(): IViewContext {
    if (!this.viewContext) throw new InvalidOperationException(`${this.constructor.name} has no view context`);
    return this.viewContext;
  }

  setCanvas(canvas: ContainerNode | undefined) {
    this.canvas = canvas;
  }

  setViewContext(viewContext: IViewContext | undefined) {
    this.viewContext = viewContext;
  }
}
