import { Rectangle } from '../../graphics/math/Rectangle';
import type { IRectangle } from '../../graphics/math/RectangleBase';
import { RectangleF } from '../../graphics/math/RectangleF';
import type { RenderContext } from '../../graphics/RenderContext';
import type { AbstractNode } from '../AbstractNode';
import { ContainerNode } from '../ContainerNode';
import type { PropertyMap } from '../PropertyMap';

const childBounds = /* @__PURE__ */ new RectangleF();

/** Does not draw the children whose bounds lie wholly outside a rectangle of the world. An empty one culls nothing. */
export class CullingContainerNode extends ContainerNode {
  readonly worldCullRect = new Rectangle();

  static override registerProperties(map: PropertyMap) {
    map.register(
      'WorldCullRect',
      (node: CullingContainerNode, rectangle: IRectangle) => node.worldCullRect.copyFrom(rectangle),
      (node) => node.worldCullRect,
      Rectangle.EMPTY,
    );
    return super.registerProperties(map);
  }

  protected override drawChild(child: AbstractNode, context: RenderContext) {
    const bounds = child.transformModel.worldTransform.boundingRectangle(child.boundingRect, childBounds);
    if (this.worldCullRect.isEmpty || this.worldCullRect.intersects(bounds)) super.drawChild(child, context);
  }
}
