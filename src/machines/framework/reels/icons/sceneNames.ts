import { inject } from '#core/di/inject';
import { IResourceFactory } from '#engine/content/IResourceFactory';
import type { ISize } from '#engine/graphics/math/Size';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { formatComposite } from '#engine/text/numericPattern';

/** Loads the icons that are not part of the icons scene. */
export class AdditionalIconsBuilder {
  private readonly resourceFactory = inject(IResourceFactory);

  /** The size counts in cells. */
  buildIconGameComponent(size?: ISize): Promise<ContainerNode> {
    if (!size) return this.load('slot/additional_icons/crystal_ball/scene.object');
    return this.load('slot/additional_icons/size{0}x{1}/scene.object', size.width, size.height);
  }

  private load(path: string, ...values: number[]) {
    return this.resourceFactory.loadAsync(ContainerNode, formatComposite(path, ...values));
  }
}
