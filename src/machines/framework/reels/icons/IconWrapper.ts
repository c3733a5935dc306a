import { ArgumentException } from '#core/errors';
import type { ModelCollection } from '#engine/graphics/models/AbstractModel';
import { ModelsRegistrator } from '#engine/graphics/models/ModelsRegistrator';
import { TransformModel } from '#engine/graphics/models/TransformModel';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import { copyModels } from '#engine/nodes/models/renderStateDrawing';
import { AbstractIntervalAction } from '#engine/scene/actions/AbstractIntervalAction';
import { NodeActionCollector } from '#engine/scene/actions/NodeActionCollector';
import { RepeatInterval } from '#engine/scene/actions/repeatActions';
import type { GameTime } from '#engine/scene/GameTime';

/** The name under which an icon's main animation loops. */
export const REPEATED_ANIMATION = 'repeated';

/** Holds an icon, so that the reels can move it without disturbing what the icon's own animations move. */
export class WrappedIconNode extends ControlNode {
  private readonly inheritedModels = ModelsRegistrator.defaultModelsRegistrator.createCollection();

  override update(gameTime: GameTime, parent: TransformModel, models: ModelCollection) {
    copyModels(models, this.inheritedModels)[TransformModel.INT_TYPE] = this.transformModel;
    super.update(gameTime, parent, this.inheritedModels);
  }
}

export class IconWrapper {
  /** Puts a wrapper in the icon's place, and the icon into it. */
  static wrapIcon(icon: AbstractNode): WrappedIconNode {
    const { parent } = icon;
    if (!parent) throw new ArgumentException('parent');
    const wrapper = new WrappedIconNode(icon.game);
    parent.removeChild(icon);
    wrapper.addChild(icon);
    parent.addChild(wrapper);
    wrapper.drawOrder = icon.drawOrder;
    return wrapper;
  }

  /** Makes one action of the node's animations of that name, and has "repeated" loop it. */
  static collectActions(node: ControlNode, name: string) {
    const action = node.collectParallelAction(name);
    node.actions.set(name, action).set(REPEATED_ANIMATION, new RepeatInterval(action));
  }

  /** Returns the icon's animation of that name, which is collected at the first call. */
  static findAction(icon: ControlNode | undefined, name: string): AbstractIntervalAction | undefined {
    if (!icon) return undefined;
    if (!icon.actions.has(name)) {
      const found: AbstractIntervalAction[] = [];
      NodeActionCollector.collectSingleAction(icon, name, found);
      if (found.length) icon.actions.set(name, NodeActionCollector.makeActionFromList(found));
    }
    const action = icon.actions.get(name);
    return action instanceof AbstractIntervalAction ? action : undefined;
  }
}
