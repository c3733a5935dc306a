import { inject } from '#core/di/inject';
import { InvalidOperationException } from '#core/errors';
import type { IPoint } from '#engine/graphics/math/Vector2D';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { Game } from '#engine/scene/Game';
import { childrenOf, ownTextOf, pointIn, toPagePoint } from '../sceneGeometry';
import { UiTestDetailLevel } from './UiTestDetailLevel';
import { getNodeType, UiTestNodeType } from './UiTestNodeType';
import { XPathEvaluator } from './XPathEvaluator';
import { XPathWrapperType } from './XPathWrapper';

export interface UiTestElement {
  readonly type: UiTestNodeType;
  /** Its name in a path. */
  readonly className?: string;
  readonly id?: string;
  readonly visible?: boolean;
  readonly text?: string;
  readonly control?: string;
  readonly topLeft?: IPoint;
  readonly bottomRight?: IPoint;
  readonly children: readonly UiTestElement[];
}

/** Shows the scene to an automation server, and lets it change texts and visibility. */
export class UiTestElementTools {
  private readonly game = inject(Game);

  getElementsTree(level = UiTestDetailLevel.FULL): UiTestElement {
    return { type: UiTestNodeType.GAME, children: [this.elementOf(this.game.root, level)] };
  }

  patchElement(path: string, text?: string | null, visible?: boolean | null): true {
    const { type, value } = XPathEvaluator.selectOne(path, this.game);
    if (value instanceof Game) {
      throw new InvalidOperationException("Looks like you're trying to modify a Game instance. I cannot do it.");
    }
    if (type === XPathWrapperType.Property) {
      throw new InvalidOperationException(
        "Looks like you're trying to modify properties of a property. I cannot do it.",
      );
    }
    if (typeof text === 'string') {
      if (ownTextOf(value) === undefined) throw new InvalidOperationException(`${path} is not a text node`);
      value.getPropertyMap().getPropertyHolder('Text')!.set(value, text);
    }
    if (typeof visible === 'boolean') value.visible = visible;
    return true;
  }

  private elementOf(node: AbstractNode, level: UiTestDetailLevel): UiTestElement {
    return {
      type: getNodeType(node),
      ...(level >= UiTestDetailLevel.MINIMUM && {
        className: node.constructor.name,
        id: node.id,
        visible: node.visible,
        text: ownTextOf(node),
      }),
      ...(level >= UiTestDetailLevel.FULL && {
        control: node.control?.constructor.name,
        topLeft: toPagePoint(this.game, pointIn(node, 0, 0)),
        bottomRight: toPagePoint(this.game, pointIn(node, 1, 1)),
      }),
      children: childrenOf(node).map((child) => this.elementOf(child, level)),
    };
  }
}
