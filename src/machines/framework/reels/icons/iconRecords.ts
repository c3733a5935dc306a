import { ValueRecord } from '#core/records/ValueRecord';
import { Vector2D } from '#engine/graphics/math/Vector2D';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { ActionActivator } from '#engine/scene/actions/ActionActivator';

/** An icon where it is drawn. The draw-order comparers get these. */
export class IconPosition extends ValueRecord {
  id = 0;
  position = new Vector2D();
  icon: AbstractNode | undefined = undefined;
}

/** An icon that is animated away from the reels, with the node that shows it. */
export class IconAnimationHolder extends ValueRecord {
  constructor(
    public icon: AbstractNode,
    public animScene: ContainerNode,
    public actionActivator: ActionActivator,
  ) {
    super();
  }

  /** The activator plays the icon's default action. */
  static create(icon: AbstractNode, container: ContainerNode) {
    const animScene = new ContainerNode(container.game);
    container.addChild(animScene);
    const activator = new ActionActivator(container.game.framePulse, icon.getAnimation(''));
    return new IconAnimationHolder(icon, animScene, activator);
  }
}
