import { ControllerWithResultBaseAsync } from '#core/controllers/ControllerWithResultBaseAsync';
import { InvalidOperationException } from '#core/errors';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { IViewContext } from '../showing/IViewContext';

/** A controller with a place on the screen. */
export abstract class UiController<T = void> extends ControllerWithResultBaseAsync<T> {
  /** Where it places its view, unless that is a popup. */
  canvas: ContainerNode | undefined;
  /** Where it shows its popups. */
  viewContext: IViewContext | undefined;

  /** The view context, for a controller that cannot do without one. */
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
