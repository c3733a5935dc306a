import { inject } from '#core/di/inject';
import { isCanceled } from '#core/tasks/CancellationToken';
import { Handle } from '#core/tasks/Handle';
import { IOverlayController } from '../overlay/IOverlayController';
import { IControllerFactory } from './IControllerFactory';
import type { ChildPlace, ControllerEnd, ICreateControllerCommand } from './ICreateControllerCommand';
import type { UiController } from './UiController';

export class CreateControllerCommand implements ICreateControllerCommand {
  private readonly controllers = inject(IControllerFactory);
  private readonly overlays = inject(IOverlayController);

  async createAndAddControllerAsync<T, A extends unknown[]>(
    type: new (...values: A) => UiController<T>,
    where: ChildPlace,
    ...values: A
  ): Promise<ControllerEnd<T>> {
    try {
      const child = await this.createControllerAsync(type, where, ...values);
      using _ = new Handle(() => where.parent.removeController(child));
      child.disposeToken.register(() => child.cancel()); // the parent may end before the child has a result
      where.parent.addController(child);
      child.disposeToken.throwIfCancellationRequested();
      child.start();
      return { isCompleted: true, isCancelled: false, result: await child.result };
    } catch (error) {
      if (!isCanceled(error)) throw error;
      return { isCompleted: false, isCancelled: true };
    }
  }

  async createControllerAsync<A extends unknown[], C extends UiController<any>>(
    type: new (...values: A) => C,
    { parent, viewContext = parent.viewContext, canvas, overlay }: ChildPlace,
    ...values: A
  ): Promise<C> {
    using _ = overlay && this.overlays.showGlobalOverlay({ name: type.name, settings: overlay });
    const builder = this.controllers.createEx<unknown, A, C>(type, ...values);
    return await builder.withCanvas(canvas).withContext(viewContext).buildAsync(parent.disposeToken);
  }
}
