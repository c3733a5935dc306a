import type { ModelCollection } from '#engine/graphics/models/AbstractModel';
import type { TransformModel } from '#engine/graphics/models/TransformModel';
import type { RenderContext } from '#engine/graphics/RenderContext';
import { AbstractNode } from '#engine/nodes/AbstractNode';
import { NO_MODELS } from '#engine/nodes/models/renderStateDrawing';
import type { GameTime } from '#engine/scene/GameTime';

/** Draws nodes that are not its children, each as often and wherever it likes. It owns none of them. */
export abstract class SharedNodeDrawer extends AbstractNode {
  private models = NO_MODELS;

  override update(gameTime: GameTime, parent: TransformModel, models: ModelCollection) {
    this.models = models;
    super.update(gameTime, parent, models);
  }

  /** Draws the node at the position that it has now, as if it were a child. */
  drawShared(node: AbstractNode, context: RenderContext) {
    node.updateTicket.isDue = false;
    node.update(context.gameTime, this.transformModel, this.models);
    node.draw(context);
  }
}
