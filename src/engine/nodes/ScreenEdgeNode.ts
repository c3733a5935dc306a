import { designScreen } from '../scene/looks';
import { ContainerNode } from './ContainerNode';
import type { PropertyMap } from './PropertyMap';

/** Lets its children follow the width of the screen, where that differs from the one that they were drawn for. */
export class ScreenEdgeNode extends ContainerNode {
  /** The share of the difference by which they move: 0 holds to the left edge, 1 to the right one. */
  shift = 0;
  /** The share by which they grow. */
  stretch = 0;
  private grownBy = 0;

  static override registerProperties(map: PropertyMap): PropertyMap {
    const itself = (node: ScreenEdgeNode) => node;
    map.registerMember('Shift', itself, 'shift', 0).registerMember('Stretch', itself, 'stretch', 0);
    return super.registerProperties(map);
  }

  protected override onInitialize() {
    super.onInitialize();
    this.game.renderSupport.projectionChanged.add(this.follow, this);
    this.follow();
  }

  protected override onDeinitialize() {
    this.game.renderSupport.projectionChanged.remove(this.follow, this);
    super.onDeinitialize();
  }

  private follow() {
    const screenWidth = this.game.renderSupport.defaultProjectionState.description.planes.width;
    // A game without a canvas has a projection of one pixel.
    const difference = screenWidth > 1 ? screenWidth - designScreen.width : 0;
    this.transformModel.positionX = Math.round(this.shift * difference);
    const growth = Math.ceil(this.stretch * difference) - this.grownBy;
    if (!growth) return;
    this.grownBy += growth;
    for (const child of this.drawnChildren) {
      const { x, y, width, height } = child.boundingRect;
      child.boundingRect = { x, y, width: width + growth, height };
    }
  }
}
