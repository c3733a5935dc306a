import { stopAndDispose } from '#core/controllers/Controller';
import { ArgumentNullException } from '#core/errors';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { IViewContext } from '../showing/IViewContext';
import type { UiController } from './UiController';

/** Prepares a new controller: `controllers.createEx(RewardPopup, prize).withContext(context).runAsync()`. */
export class ControllerBuilder<T, C extends UiController<T>> {
  constructor(private readonly controller: C) {}

  /** Runs `modifier` on the controller before it initialises, to set properties that it reads then. */
  set(modifier: (controller: C) => void): this {
    if (!modifier) throw new ArgumentNullException('modifier');
    modifier(this.controller);
    return this;
  }

  withCanvas(canvas: ContainerNode | undefined): this {
    this.controller.setCanvas(canvas);
    return this;
  }

  withContext(viewContext: IViewContext | undefined): this {
    this.controller.setViewContext(viewContext);
    return this;
  }

  /** Resolves to the controller, initialised but not started. The caller must dispose it. */
  async buildAsync(token?: CancellationToken): Promise<C> {
    try {
      using _ = token?.register(() => this.controller.abandonInitialization());
      await this.controller.initializeAsync();
      token?.throwIfCancellationRequested();
      return this.controller;
    } catch (error) {
      this.controller.dispose();
      throw error;
    }
  }

  /** Builds and starts the controller, waits for its result and disposes it. */
  async runAsync(token?: CancellationToken): Promise<T> {
    const controller = await this.buildAsync(token);
    try {
      token?.throwIfCancellationRequested();
      using _ = token?.register(() => controller.cancel());
      controller.disposeToken.register(() => controller.cancel()); // somebody else may dispose it
      controller.start();
      return await controller.result;
    } finally {
      stopAndDispose(controller);
    }
  }
}
