import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { inject } from '#core/di/inject';
import { guardAsync } from '#core/tasks/tasks';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { ILoadImageHelper } from '#framework/assets/images/ILoadImageHelper';

export interface IconWithOwnPicture extends SceneUiControlBase {
  readonly nodes: { readonly art: AbstractNode; readonly customHolder: ContainerNode };
}

/** Gives an icon the picture that the server names for a machine or a wheel. */
export class OwnPictureLoader {
  private readonly createImages = inject.factory(ILoadImageHelper);

  /** The usual picture stays until the other one has come, and for good if it does not. */
  async showAsync(icon: IconWithOwnPicture, url: string | undefined) {
    if (!url) return;
    const images = this.createImages();
    icon.disposing.add(images.dispose, images);
    await guardAsync(this, 'Could not show the picture of an icon', async () => {
      const isShown = await images.loadImageAsync(icon.nodes.customHolder, url);
      if (isShown && !icon.isDisposed) icon.nodes.art.visible = false;
    });
  }
}
