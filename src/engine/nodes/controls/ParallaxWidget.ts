import type { IRectangle } from '../../graphics/math/RectangleBase';
import type { Vector2D } from '../../graphics/math/Vector2D';
import type { ModelCollection } from '../../graphics/models/AbstractModel';
import type { TransformModel } from '../../graphics/models/TransformModel';
import type { Game } from '../../scene/Game';
import type { GameTime } from '../../scene/GameTime';
import type { AbstractNode } from '../AbstractNode';
import { ContainerNode } from '../ContainerNode';

export enum ParallaxMovement {
  Horizontal,
  Vertical,
}

/** Moves layers along with a node, each by its own factor, which makes them seem nearer or further away. */
export class ParallaxWidget extends ContainerNode {
  private readonly layers: { readonly node: AbstractNode; readonly start: Vector2D; readonly factor: number }[] = [];
  private binding: { readonly node: AbstractNode; readonly start: Vector2D } | undefined;

  constructor(
    game: Game,
    readonly movement: ParallaxMovement,
  ) {
    super(game);
  }

  /** Its movement counts from where it stands when it is bound. */
  get bindingNode() {
    return this.binding?.node;
  }

  set bindingNode(node: AbstractNode | undefined) {
    this.binding = node && { node, start: node.transformModel.position };
    this.requestUpdate();
  }

  /** A layer that has a parent stays there, and so keeps its place in the order of drawing. */
  addLayout(node: AbstractNode, rectangle: IRectangle, factor: number) {
    node.boundingRect = rectangle;
    if (!node.parent) this.addChild(node);
    this.layers.push({ node, start: node.transformModel.position, factor });
  }

  override update(gameTime: GameTime, parent: TransformModel, models: ModelCollection) {
    if (this.binding) {
      const axis = this.movement === ParallaxMovement.Vertical ? 'y' : 'x';
      const distance = this.binding.node.transformModel[axis] - this.binding.start[axis];
      for (const { node, start, factor } of this.layers) node.transformModel[axis] = start[axis] + distance * factor;
      // A foreign node does not tell when it moves.
      this.requestUpdate();
    }
    super.update(gameTime, parent, models);
  }
}
