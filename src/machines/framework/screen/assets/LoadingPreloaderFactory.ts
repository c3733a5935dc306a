import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { loadingPreloader } from './Loading.scene';

export class LoadingPreloader extends ui(SceneUiControlBase, loadingPreloader) {}

/** Makes the view that covers a machine while a part of it loads. Its scene follows the width of the screen. */
export class LoadingPreloaderFactory {
  private readonly controls = inject(IUiControlFactory);

  create(parent: ContainerNode, token?: CancellationToken) {
    return this.controls.createAndInitializeAsync(LoadingPreloader, { parent, token });
  }
}
