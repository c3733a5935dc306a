import { inject } from '#core/di/inject';
import { Handle } from '#core/tasks/Handle';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { IUiControlFactory } from '../controls/IUiControlFactory';
import { LoadingSpinnerUiControl } from './LoadingSpinnerUiControl';

export class SpinnerFactory {
  private readonly controls = inject(IUiControlFactory);

  /** Shows a spinner in the middle of the container until the handle is disposed. */
  async startSpinnerAsync(container: ContainerNode | undefined): Promise<Handle | undefined> {
    if (!container) return undefined;
    const spinner = await this.controls.createAndInitializeAsync(LoadingSpinnerUiControl, { parent: container });
    spinner.centerIn(container.boundingRect);
    return new Handle(() => spinner.dispose());
  }
}
